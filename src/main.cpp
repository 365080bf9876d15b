#include "engine/view.h"
#include "engine/widgets.h"
int main() {
    View::open({.window = false});
    Node root = scene::root();
    root.add(ColorLayer::create(Color::hex(0x202830), {600, 400})).setPosition(200, 100);
    root.add(Text::create("是否花费2400钻石将背包扩展到103格？Level 12", 20)).setPosition(500, 400);
    root.add(Text::create("幻宠 大标题", 36, Color::hex(0xfae9c4)).setOutline({0,0,0,255}, 2)).setPosition(500, 300);
    root.add(Text::create("转动", 36, Color::hex(0xfae9c4))).setPosition(300, 300).setRotation(30);
    View::frame();
    View::savePicture("/tmp/a.png");
    View::close();
}
