// The client from login to logout: its connections, its events, and all the character's state.
//
// Each part of the state is a struct of its own in state/, with its fields, its accessors and, in its .cpp, the
// server messages that change it. net() is all of them in one.
#pragma once
#include "app/MsgProtocol.h"
#include "app/Notify.h"
#include "app/net/dispatcher.h"
#include "app/net/state/appearance.h"
#include "app/net/state/attributes.h"
#include "app/net/state/awaken.h"
#include "app/net/state/bag.h"
#include "app/net/state/beast.h"
#include "app/net/state/card.h"
#include "app/net/state/chat.h"
#include "app/net/state/clock.h"
#include "app/net/state/companions.h"
#include "app/net/state/connection.h"
#include "app/net/state/draws.h"
#include "app/net/state/element.h"
#include "app/net/state/family.h"
#include "app/net/state/focus.h"
#include "app/net/state/friend.h"
#include "app/net/state/gems.h"
#include "app/net/state/gift_boxes.h"
#include "app/net/state/growth.h"
#include "app/net/state/item_requests.h"
#include "app/net/state/item_tips.h"
#include "app/net/state/login.h"
#include "app/net/state/looks.h"
#include "app/net/state/messages.h"
#include "app/net/state/notice.h"
#include "app/net/state/pet.h"
#include "app/net/state/play.h"
#include "app/net/state/player.h"
#include "app/net/state/privilege.h"
#include "app/net/state/quick_bar.h"
#include "app/net/state/realm.h"
#include "app/net/state/recycle.h"
#include "app/net/state/refine.h"
#include "app/net/state/settings.h"
#include "app/net/state/skill.h"
#include "app/net/state/spirit_pet.h"
#include "app/net/state/strengthen.h"
#include "app/net/state/task.h"
#include "app/net/state/team.h"
#include "app/net/state/travel.h"
#include "app/net/state/treasure.h"
#include "app/net/state/treasure_hunt.h"
#include "app/net/state/wear.h"
#include "app/net/state/welfare.h"
#include "app/net/state/wing.h"
#include "app/net/state/world.h"

// A state that counts by the day has a startDay(): all of them have run when the new day is worked out, told and drawn.
template <class... States> struct StatesOf : States... {
    void startDay() { (startDayOf<States>(), ...); }

private:
    template <class State> void startDayOf() {
        if constexpr (requires(State& state) { state.startDay(); }) State::startDay();
    }
};

// clang-format off
struct CharacterState : StatesOf<
    // The line to the server, and the character itself
    MessageState, ConnectionState, ClockState, LoginState, PlayerState, GrowthState, PrivilegeState,
    // The map and what the screen tells
    TravelState, WorldState, AppearanceState, CompanionState, AttributeState, NoticeState, ChatState, SettingState,
    // Items
    BagState, ItemRequests, ItemTips, WearState, DrawState, RecycleState, GiftBoxState,
    // Skills, tasks and other players
    SkillState, QuickBarState, TaskState, TeamState, FriendState, FamilyState,
    // Companions and looks
    PetState, SpiritPetState, WingState, LooksState,
    // Daily play
    WelfareState, PlayState, FocusState, TreasureHuntState,
    // What is raised
    StrengthenState, GemState, RefineState, CardState, BeastState, AwakenState, ElementState, RealmState, TreasureState> {};
// clang-format on

class NetClient : public Dispatcher, public CharacterState {
public:
    NetClient();
    void initFields();                             // as new, for the next login; listeners, pending replies and timers go too
    void DispatchEvent(Key name, Value event = {}, bool onlyInWorld = false);   // only while the main avatar exists
};

NetClient& net();

// What a server message does: SERVER_MESSAGE(S_29_IdMsg) { ... } in the file of the state that it changes.
//
// It runs only when there is a body, unless the message never has one (..._NULL). SERVER_ANSWER runs in any case, for
// those that have something to do when their request failed. "msg" is the body, "result" 0 is success. A message whose
// request was sent with sendPacketCallBack goes to the callback instead. A second handler for a message does not link.
using MessageHandler = void (*)(const Value& msg, int result);
struct MessageHandlerRow { MessageHandlerRow(int id, MessageHandler handler, bool needsBody); };
bool handleMessage(int id, const Value& msg, int result);   // false when the message has no handler

#define SERVER_MESSAGE(name) MESSAGE_HANDLER(name, !std::string_view(#name).ends_with("_NULL"))
#define SERVER_ANSWER(name) MESSAGE_HANDLER(name, false)
#define MESSAGE_HANDLER(name, needsBody)                                   \
    void on_##name(const Value& msg, int result);                          \
    static const MessageHandlerRow row_##name(name, on_##name, needsBody); \
    void on_##name([[maybe_unused]] const Value& msg, [[maybe_unused]] int result)
