// The veteran in the practice game, with the tour between them.
#pragma once
#include "app/AppUtil.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"
#include "core/json.h"
#include "engine/input.h"
#include "engine/rich_text.h"
#include "native/channel_sdk.h"
#include "practice/reach/taps.h"
#include "practice/rules/speech.h"
#include "practice/world/bag.h"
#include "tour/chatter.h"
#include "tour/limits.h"
#include "tour/tour.h"

class Tour::Game : public ClientTest {
    // What a double tap may do to the next thing, or take back: rewards, ticks, pages, ways, and a skill's next level.
    static inline const std::set<int> kHarmlessTwice{
        C_157_Str2Msg,      C_271_Browse,     C_361_IntStrMsg,  C_344_Int3StrMsg, C_401_IdMsg,      C_866_IntIdMsg,   C_959_IntStrMsg,
        C_1004_GemInfo,     C_1187_Int2IdMsg, C_1222_IntStrMsg, C_1283_IdMsg,     C_1292_IntIdMsg,  C_1423_Int2IdMsg, C_1671_Str2Msg,
        C_1354_Int2Str2Msg, C_3043_IntIdMsg,  C_3062_IdMsg,     C_3262_IntIdMsg,  C_3302_Int2IdMsg, C_3362_IntIdMsg};

public:
    Game(On device, Account account) {
        Practice::isTerse = device == On::pc;
        startClient(device == On::pc ? "windows1" : "android");
        if (account == Account::atTheLimits) server.changeVeteran(kAtTheLimits);
        enterAsVeteran();
        MessageState::onRequest = [this](const Request& request) {
            take(request);
            return true;
        };
        View::onFrame([this] { work(); });
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) {
            notice("says \"" + plainText(event["params"]["text"].str()) + "\"");
        });
        showcase.emplace();
    }
    // Windows may still send as they close.
    ~Game() override {
        MessageState::onRequest = [](const Request&) { return true; };
    }
    void TestBody() override {}
    std::vector<std::string> takeErrors() { return std::exchange(folder.messages, {}); }

    // As the server and the client's reconnection do it.
    void reconnect() {
        ++net().connectionsEnded;
        net().mLastMapId.clear();
        net().doEnterMap(net().mCurMapId, MainRole::getAttr(Const::net_x).i(), MainRole::getAttr(Const::net_y).i(), MainRole::getDir());
    }
    void passMidnight() {
        const double now = net().getServerTimeSecond();
        push(S_29_IdMsg, {{"strValue", numberText((now + AppUtil::getZeroDownTime(now)) * 1000)}});
    }

    // What it sends once more while the answer is late may cost nothing.
    void repeat(const std::function<void()>& action) {
        std::set<int> sentBefore;
        for (const Request& request : waiting_) sentBefore.insert(request.id);
        const size_t before = waiting_.size();
        action();
        for (size_t i = before; i < waiting_.size(); ++i)
            if (sentBefore.contains(waiting_[i].id) && waiting_[i].id != C_303_Int2Str2Msg) repeated_.insert(waiting_[i].id);
    }

    // Whoever sees no answer taps again.
    void tapAgain(const Node& button, const Node& window) {
        push(S_1002_HuodongOpenOrCloseResp, {{"list", List{{{"id", kEndedActivity}, {"type", 0}}}}});  // the world goes on meanwhile
        repeat([&] {
            press(button);
            agree(window);
        });
    }

    void press(const Node& button) {
        if (std::optional<Vec2> spot = Reach::spotOn(button)) {
            lastTap_ = *spot;
            Input::tap(lastTap_);
        }
        Showcase::settle(0);
    }

    // The second half of a double tap comes right after the answer, before anybody has read the new price or seen the next row.
    void tapTwice() const {
        const double diamonds = net().getDiamond();
        const Request first = lastAsked_;
        ChannelSdk::calls().clear();
        Input::tap(lastTap_);
        Showcase::settle(0);
        if (std::ranges::count(ChannelSdk::calls(), "pay", &ChannelSdk::Call::func) > 0)
            reportError("the second half of a double tap pays real money");
        if (const double spent = diamonds - net().getDiamond(); spent > 0)
            reportError("the second half of a double tap spends " + numberText(spent) + " diamonds");
        if (lastAsked_.id == first.id && !lastAsked_.body.same(first.body) && !kHarmlessTwice.contains(first.id))
            reportError("the second half of a double tap asks " + std::string(MsgProtocol::reqName(first.id)) + " for " +
                        toJson(lastAsked_.body) + " after " + toJson(first.body) + ": use LayerManager::cameUnderTheFinger()");
    }

    // Asked anew, each check must draw what shows already.
    static void judgeDots() {
        std::map<std::string, bool> shown;
        for (const auto& [key, row] : RedNodeManager::RedNodeData()) shown[key] = RedNodeManager::checkIsShowRed(key);
        RedNodeManager::drawOnNewHud();
        for (const auto& [key, wasRed] : shown)
            if (RedNodeManager::checkIsShowRed(key) != wasRed)
                reportError(
                    "the red dot \"" + key + (wasRed ? "\" stayed" : "\" did not come") + ": tell its check's causes (red_dots/watch.h)");
    }

    // The practice server works growth out anew only where it sees a change.
    void judgeGrowth() { server.run(R"([["check growth"]])"); }

    // Says yes to a question, since many requests wait behind one.
    void agree(const Node& window) {
        for (const Node& surface : showcase->surfaces()) {
            if (surface == window || (surface.name() != "Panel_prompt" && surface.name() != "Com_prompt")) continue;
            if (Node yes = surface.find("btn_ok"); yes.shown()) press(yes);
        }
    }

    std::optional<Showcase> showcase;
    std::function<void(std::string)> notice = [](const std::string&) {};           // is told what the client asks and says
    Answer answer = Answer::given;
    int asked = 0;                                 // requests so far
    bool spent = false;                            // a tap was answered, which may have used something up
    std::string home;                              // the map on which the window was first shown

private:
    void take(const Request& request) {
        if (MsgProtocol::msgReq(request.id).empty())
            reportError("request " + std::to_string(request.id) + " has no type: send it by its C_ name of MsgProtocol.inc");
        if (!isChatter(request.id)) {
            ++asked;
            lastAsked_ = request;
            if (request.id != C_12_IdMsg) notice("asks " + std::string(MsgProtocol::reqName(request.id)) + " " + toJson(request.body));
        }
        waiting_.push_back(request);
    }

    void work() {
        if (answer == Answer::late) return;
        for (const Request& request : std::exchange(waiting_, {})) {
            const int trades = Practice::tradesSoFar();
            if (answer == Answer::refused && !isChatter(request.id)) refuse(request);
            else pass(request);
            if (repeated_.contains(request.id) && Practice::tradesSoFar() > trades)
                reportError("a second tap sent " + std::string(MsgProtocol::reqName(request.id)) +
                            " again before its answer, and it costs or gives something: send it with ask(), or with sendOnce()");
        }
        repeated_.clear();
        for (ByteArray& reply : std::exchange(replies_, {})) net().ParseMsg(net()._connected_kuafu, std::move(reply));
    }

    void refuse(const Request& request) {
        constexpr int kAnyError = 5;               // one without values or a help window
        arrive(request.id, Record{{"errorNum", kAnyError}}, -1, request.uuid, request.cross);
    }

    void pass(const Request& request) {
        MsgFrame frame{.id = request.id, .uuid = request.uuid, .payload = request.body ? *MsgParser::encode(request.id, request.body) : ""};
        server.play(frame, [this](ByteArray bytes) { replies_.push_back(std::move(bytes)); });
    }

    static constexpr char kEndedActivity[] = "hd001";

    Vec2 lastTap_;
    std::vector<Request> waiting_;
    Request lastAsked_;
    std::set<int> repeated_;                       // of these, what a second tap sent once more
    std::vector<ByteArray> replies_;
};
