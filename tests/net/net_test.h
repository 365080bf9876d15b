// Plays the client's network side without a server: what it sends is kept, and messages arrive when the test says so.
//
//     net().sendUseItem(1, 5);
//     EXPECT_SENT(C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 5}, {"strValue", "r5"}});
//     reply(0);
//     push(S_29_IdMsg, {{"strValue", "1700000000000"}});
//
// Bodies are encoded and decoded as on the wire, and every reported error fails the test: a misspelt field does too.
#pragma once
#include <gtest/gtest.h>

#include "app/MsgParser.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/random.h"
#include "engine/view.h"
#include "native/codec.h"
#include "native/frames.h"
#include "user_folder.h"

// What a failed comparison shows of it.
inline void PrintTo(const Value& value, std::ostream* out) { *out << toJson(value); }

class NetTest : public testing::Test {
protected:
    NetTest() {
        Clock::setManual(1000000, 1700000000);
        Scheduler::clearAll();
        seedRandom(1);
        game::initVar();
        net().initFields();
        MessageState::onRequest = [this](const Request& request) {
            sent.push_back(request);
            return takeRequests;
        };
    }
    ~NetTest() override {
        MessageState::onRequest = nullptr;
        FunManager::dispose();
        net().initFields();
        Scheduler::clearAll();
        Clock::setReal();
        for (const std::string& error : folder.messages) ADD_FAILURE() << error;
    }

    // The oldest request with this id that no EXPECT_SENT has seen yet.
    Value takeSent(int id) {
        for (size_t i = 0; i < sent.size(); ++i) {
            if (sent[i].id != id) continue;
            last = sent[i];
            sent.erase(sent.begin() + static_cast<long>(i));
            return last.body ? last.body : Record{};
        }
        return {};
    }
    // To the request taken last.
    void reply(int result, const Value& body = {}) { arrive(last.id, body, result, last.uuid, last.cross); }
    void push(int id, const Value& body = {}, int result = 0) { arrive(id, body, result, 0, false); }
    void arrive(int id, const Value& body, int result, int uuid, bool cross) {
        MsgFrame frame{.id = id, .uuid = uuid, .result = result};
        if (body) frame.payload = MsgParser::codec().encode(MsgProtocol::msgResp(result < 0 ? int(S_8_ErrorMsg) : id), body);
        net().ParseMsg(cross, ByteArray(frame.bytes()));
    }

    // Every system is open from now on, whatever level, day or activity its row asks for.
    static void openSystems() {
        FunManager::initData();
        for (const auto& [id, row] : FunManager::getAllData().fields()) {
            row.set("mode", 0);
            row.set("par", List{0});
            row.remove("activityId");
            if (!row["isOpen"]) FunManager::getOpenedData().push(row);
            row.set("isOpen", true);
        }
        FunManager::getNeedTrigger().clear();
    }

    void listen(Key event) {
        net().addEventListener(event, [this](const Value& e) { events.push_back(e); });
    }
    std::string eventNames() {                     // and forgets them
        std::string names;
        for (const Value& event : std::exchange(events, {})) names += (names.empty() ? "" : " ") + event["name"].str();
        return names;
    }
    static void pass(double seconds) {
        Clock::step(seconds);
        Scheduler::update();
    }

    UserFolder folder;
    std::vector<Request> sent;
    Request last;
    std::vector<Value> events;
    bool takeRequests = true;                      // false: they go to the socket too
};

inline testing::AssertionResult sameBody(const Value& is, const Value& wanted) {
    if (is && is.same(wanted)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "sent: " << (is ? toJson(is) : "nothing") << "\nwanted: " << toJson(wanted);
}
#define EXPECT_SENT(id, ...) EXPECT_TRUE(sameBody(takeSent(id), Record __VA_ARGS__))
#define EXPECT_NOT_SENT(id) EXPECT_FALSE(takeSent(id))

// In this test these panels open as empty ones, whose "args" in "var" are what they got, whether the build has them or not.
// Before the game scene.
void standIn(std::initializer_list<const char*> panels);

// A screen without a window.
class TestScreen {
public:
    explicit TestScreen(std::initializer_list<const char*> panels) {
        standIn(panels);
        View::open({.window = false});
        LayerManager::init();
    }
    ~TestScreen() {
        LayerManager::dispose();
        View::close();
    }
};
