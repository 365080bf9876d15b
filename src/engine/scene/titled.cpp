#include "engine/scene/titled.h"

#include "engine/scene/text.h"
#include "engine/skin.h"

namespace {
constexpr std::string_view kName = "title";
}

Text TitledData::title() const {
    for (const NodeData* child : children)
        if (child->name == kName && child->isA("Text")) return Text(child->id);
    return {};
}

Text TitledData::makeTitle() {
    if (Text found = title()) return found;
    Text made = Text::create({}, 22, Skin::textTitle);
    scene::dataAs<TextData>(made)->oneLine = true;
    made.setAlign(titleAlign()).setName(kName).setAnchor({0, 0});
    handle().add(made);
    placeTitle();
    return made;
}

void TitledData::placeTitle() {
    if (Text text = title()) {
        Rect area = titleArea();
        text.setPosition(area.x, area.y).setSize({area.w, area.h});
    }
}
