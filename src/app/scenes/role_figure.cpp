#include "app/scenes/role_figure.h"

#include "app/const/Const.h"
#include "native/art/sheets.h"

void showRoleFigure(Node place, int job) {
    constexpr int kLady = 2;
    place.removeChildren();
    int number = Const::getDefaultCloth(job) * 100 + Const::STATE_IDLE;
    Image body = Image::create(CCCacheManager::addImage("cloth/" + std::to_string(number) + ".png", {.job = job, .male = job != kLady}, Const::DIR_DOWN));
    FrameData data = CCBinManager::getFrameData(Const::BIZ_GROUP_CLOTH, number);
    place.add(Node::create()).setScale(1.7f).setPosition(place.width() / 2, 24).add(body);
    auto show = [body, data, frame = 0](double) mutable { showFrame(body, data, Const::DIR_DOWN, frame++ % std::max(1, data.FrameCount())); };
    show(0);
    body.every(0.18, show);
}
