// What the files of ActiveManager share.
#pragma once
#include <set>
#include <string>

#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/net/NetClient.h"

namespace ActiveManager {

constexpr int kNoStatus = -1;

struct State {
    Value datas = Record{};                        // activity id -> its record
    Value operatorEvents = Record{};               // event id -> what getYunYingDatas() tells
    Value waitingTwins = Record{};                 // event id -> its announcement, while another event has its single window
    std::set<std::string> autoClosing;             // the operator's events that go once all their rows are claimed
    EventProxy _eventProxy;
};
State& var();

inline Value recordOf(const Value& activity) { return var().datas[activity]; }     // its own, unlike getActive()
inline int statusFor(bool claimable) { return claimable ? Const::Active_CanGet : Const::Active_NotGet; }

// Listens to a message of the server, when it has a body of its own: a refusal carries the error instead.
void onMessage(int id, Reply handler);

// One of the six offers that are bought once has been paid for: it waits to be claimed, also when its time ran out during the
// payment. False: it is none of them.
bool takePaidOffer(const Value& activity);

void listenToNotices();                            // notices.cpp
void listenToOffers();                             // offers.cpp
void listenToOperator();                           // operator_events.cpp

}  // namespace ActiveManager
