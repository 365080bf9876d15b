#include "app/scenes/role_figure.h"

#include "app/const/Const.h"
#include "native/art/sheets.h"

void showRoleFigure(Node place, int job) {
    constexpr int kLady = 2;
    place.removeChildren();
    int number = Const::getDefaultCloth(job) * 100 + Const::STATE_IDLE;
    Image body = Image::create(
        CCCacheManager::addImage("cloth/" + std::to_string(number) + ".png", {.job = job, .male = job != kLady}, Const::DIR_DOWN));
    FrameData data = CCBinManager::getFrameData(Const::BIZ_GROUP_CLOTH, number);
    constexpr float kScale = 1.9f;                 // a frame stands half a tile beside the feet
    Vec2 feet{place.width() / 2 - Const::TILE_CENTER_WIDTH * kScale, 12 + Const::TILE_CENTER_HEIGHT * kScale};
    place.add(Node::create()).setScale(kScale).setPosition(feet).add(body);
    auto show = [body, data, frame = 0](double) mutable {
        showFrame(body, data, Const::DIR_DOWN, frame++ % std::max(1, data.FrameCount()));
    };
    show(0);
    body.every(0.18, show);
}
