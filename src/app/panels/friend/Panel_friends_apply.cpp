// Those who ask to be the player's friends.
#include "app/ui/window.h"

// Lists the friend requests held by net() and sends the player's answers. A row answers for one id
// and the button below for all of them, both through answer, which takes a list. A row's answer
// does not touch the list itself: the two friend events make reload read it again.
class Panel_friends_apply : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_haoyou3.csb");
        list_ = Com_listView(widget.get("ListView_1"), {}, showRequest);
        widget.get("Button_7").onClick([this] { acceptAll(); });
        on(EVENT_FRIEND_APPLY, [this] { reload(); });
        on(EVENT_FRIEND_UPDATA, [this] { reload(); });
        reload();
        return widget;
    }

    // Requests left unanswered bring the ball back when the player closes the window, but not when
    // the window is disposed of.
    void onClose(bool byDispose) override {
        if (!byDispose && !net().friendApplyList.empty()) net().showRequestsBall();
    }

private:
    enum Answer { Accept = 1, Refuse };

    static void answer(const Value& ids, Answer type) { net().sendPbMsg(C_608_FriendDealReq, {{"list", ids}, {"type", type}}); }

    static void showRequest(Node cell, const Value& request) {
        cell.get<Text>("Text2_1").set(net().getRealName(request["name"]));
        cell.get<Text>("Text2_3").set(request["lv"].str() + "级");
        cell.get<Text>("Text2_5").set(MyUtil::formatNum(request["zhanDouLi"].num()));
        cell.get("Button2_1").onClick([id = request["id"]] { answer(List{id}, Accept); });
        cell.get("Button2_2").onClick([id = request["id"]] { answer(List{id}, Refuse); });
    }

    void reload() {
        list_.setData(net().friendApplyList);
        LayerManager::cameUnderTheFinger();        // after one was answered: the next
    }

    // With no requests nothing is sent, yet the window still closes. onClose then looks at what is
    // left in friendApplyList.
    void acceptAll() {
        List ids;
        const Value requests = net().takeFriendRequests();
        for (const Value& request : requests.items()) ids.push(request["id"]);
        if (!ids.empty()) answer(ids, Accept);
        close();
    }

    Com_listView list_;
};
PANEL(Panel_friends_apply, .layerLv = 3, .shade = 0, .sampleCommand = "gmfriendasks");
