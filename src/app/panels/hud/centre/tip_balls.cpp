/*
 * Keeps a row of buttons that other parts of the program add and remove by name through
 * EVENT_CEIL_NOTIFY. The name is the key, and a ball's index in tips_tab_ decides its place, so
 * the vector and the nodes have to change together. A new ball flies in to the end of the row; a
 * removal moves the others up at once.
 */
#include "app/panels/hud/centre/tip_balls.h"

#include <algorithm>

#include "app/panels/hud/centre/art.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace {

constexpr float kGap = 10, kShiftOnArrival = 60, kShiftOnRespacing = 65;
constexpr Size kAllianceSize{72, 62};

// One swing takes 0.05 + 0.1 + 0.05 = 0.2 s, so each round is 12 s of rest and 0.6 s of wobbling.
Action wobble() {
    Action swing = act::sequence({act::rotateTo(0.05, -5), act::rotateTo(0.1, 10), act::rotateTo(0.05, 0)});
    return act::forever(act::sequence({act::delay(12), act::repeat(swing, 3)}));
}

void announceMail() {
    LayerManager::addTipsButton(LangConst("sys_name_mail"), "youjianqiu.png", [](Node) { LayerManager::open("Panel_mail"); }, "Panel_mail");
}

}  // namespace

TipBalls::TipBalls(Node layer, Node neighbour) : layer_(layer), model_(layer.get("btn_tips_1")), neighbour_(neighbour) {
    EventProxy events(layer);
    events.addEventListener(S_807_IntIdMsg, [](const Value&) { announceMail(); });
    events.addEventListener(EVENT_CEIL_NOTIFY, [this](const Value& event) {
        Value request = event["param"];
        if (request["bType"] == Const::CEIL_ADD) addBtnTips(request);
        if (request["bType"] == Const::CEIL_DEL) removeBtnTipsByName(request["name"].str());
    });
}

void TipBalls::addBtnTips(const Value& request) {
    std::string name = request["name"].str(), picture = request["img"].str();
    // A second request under the same name is dropped, and the first ball keeps its picture and
    // its callback.
    if (checkIsHaveBtnTips(name)) return;
    Button ball = layer_.add(model_.clone(), 3, name).as<Button>();
    ball.setVisible(true);
    MyUtil::showBinEffect(kWaitingGlow, ball, {.zOrder = -1});
    if (picture.empty()) {
        ball.setTitle(name);
    } else {
        ball.load(picture).setTitle("");
        if (name == LangConst("sys_name_lianmeng")) ball.setSize(kAllianceSize);
    }
    ball.onClick([this, ball, name, request] {
        request["clickCall"](ball);
        if (ball && !request["noClickRemove"]) removeBtnTipsByName(name);          // its window may have taken it already
    });

    ball.setX(View::visible().w);
    // Taken before the push, the size is the new ball's own index. The action's id is kept so that
    // a respacing can stop the flight without ending the wobble.
    int flight = ball.run(act::expoOut(act::moveTo(1, placeOf(tips_tab_.size(), kShiftOnArrival))));
    ball.run(wobble());
    tips_tab_.push_back({ball, flight});
}

bool TipBalls::checkIsHaveBtnTips(std::string_view name) const {
    return std::ranges::any_of(tips_tab_, [&](const Ball& ball) { return ball.button.name() == name; });
}

void TipBalls::removeBtnTipsByName(std::string_view name) {
    auto found = std::ranges::find_if(tips_tab_, [&](const Ball& ball) { return ball.button.name() == name; });
    if (found != tips_tab_.end()) {
        found->button.remove();
        tips_tab_.erase(found);
    }
    // Runs for an unknown name too, which does no more than put the row in place again.
    adaptTipsBtn();
}

void TipBalls::adaptTipsBtn() {
    for (size_t index = 0; const Ball& ball : tips_tab_) {
        ball.button.stopAction(ball.flight);       // it would end at the former place
        ball.button.setPosition(placeOf(index++, kShiftOnRespacing));
    }
}

Vec2 TipBalls::placeOf(size_t index, float shift) const {
    // With the model at x 500 and 60 wide, index 2 stands at 500 - 2 * 70 = 360; with the
    // neighbour hidden and a shift of 65, at 425.
    float first = model_.x() + (neighbour_ && !neighbour_.visible() ? shift : 0);
    return {first - static_cast<float>(index) * (model_.width() + kGap), model_.y()};
}
