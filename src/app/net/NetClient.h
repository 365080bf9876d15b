// The client from login to logout: its connections, its events, and all the character's state.
//
// Each part of the state is a struct of its own in state/, with its fields, its accessors and, in its .cpp, the
// server messages that change it. net() is all of them in one.
#pragma once
#include "app/MsgProtocol.h"
#include "app/Notify.h"
#include "app/net/dispatcher.h"
#include "app/net/state/awaken.h"
#include "app/net/state/bag.h"
#include "app/net/state/beast.h"
#include "app/net/state/chat.h"
#include "app/net/state/connection.h"
#include "app/net/state/element.h"
#include "app/net/state/equip.h"
#include "app/net/state/family.h"
#include "app/net/state/friend.h"
#include "app/net/state/looks.h"
#include "app/net/state/notice.h"
#include "app/net/state/pet.h"
#include "app/net/state/play.h"
#include "app/net/state/player.h"
#include "app/net/state/realm.h"
#include "app/net/state/skill.h"
#include "app/net/state/task.h"
#include "app/net/state/team.h"
#include "app/net/state/treasure.h"
#include "app/net/state/welfare.h"

struct CharacterState : ConnectionState,
                     PlayerState,
                     BagState,
                     SkillState,
                     NoticeState,
                     TaskState,
                     TeamState,
                     FriendState,
                     ChatState,
                     FamilyState,
                     PetState,
                     LooksState,
                     WelfareState,
                     PlayState,
                     EquipState,
                     BeastState,
                     AwakenState,
                     ElementState,
                     RealmState,
                     TreasureState {};

class NetClient : public Dispatcher, public CharacterState {
public:
    void initFields();                             // as new, for the next login; listeners and pending replies go too
};

NetClient& net();

// What a server message does: SERVER_MESSAGE(S_29_IdMsg) { ... } in the file of the state that it changes.
// "msg" is the decoded body, nothing when there is none or the result is below 0; "result" 0 is success.
using MessageHandler = void (*)(const Value& msg, int result, int payloadType);
struct MessageHandlerRow { MessageHandlerRow(int id, MessageHandler handler); };
MessageHandler messageHandler(int id);             // null when nobody handles it

#define SERVER_MESSAGE(name)                                                                                           \
    static void on_##name(const Value& msg, int result, int payloadType);                                              \
    static const MessageHandlerRow row_##name(name, on_##name);                                                        \
    static void on_##name([[maybe_unused]] const Value& msg, [[maybe_unused]] int result, [[maybe_unused]] int payloadType)
