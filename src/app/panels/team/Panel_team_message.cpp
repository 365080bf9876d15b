// Invitations, or with a team of one's own applications. Those that were answered stay in the list until the window closes.
#include "app/panels/team/team_row.h"

// rows_ is what the window shows, and net().mTeamApplyList is what still waits for an answer.
// takeRequests() merges the second into the first on each event. answer() marks a row in the first
// and deletes it from the second; redrawing is left to its callers.
class Panel_team_message : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_team_zdxx.csb");
        list_ = Com_listView(widget.get("ListView"), {}, [this](Node cell, const Value& request) { showRequest(cell, request); });
        widget.get("btn_shengji").onClick([this] { refuseAll(); });
        on({EVENT_TEAM_APPLY, EVENT_TEAM_CHANGED}, [this] { takeRequests(); });
        takeRequests();
        return widget;
    }

private:
    enum Answer { Refuse, Accept };

    // Who asks again is open again. What has lost its ground goes.
    void takeRequests() {
        Record waiting, rows;
        // Copied, so that the mark set by an answer goes on the window's own row.
        for (const Value& request : net().mTeamApplyList.items()) waiting.set(request["id"], request.copy());
        // Kept are answered rows and those still waiting; an open row that no longer waits is
        // dropped. With A answered, B and C open, and A, C and D waiting, the result is A, C, D,
        // with A open again through the loop below.
        for (const auto& [id, row] : rows_.fields())
            if (row["answer"] || waiting.has(id)) rows.set(id, row);
        for (const auto& [id, request] : waiting.fields()) rows.set(id, request);
        rows_ = rows;
        showRows();
    }

    void showRows() {
        List rows;
        for (const auto& [id, row] : rows_.fields()) rows.push(row);
        list_.setData(rows);
    }

    void showRequest(Node cell, const Value& request) {
        showTeamRow(cell, request, request["familyname"]);
        // Refuse is 0, so what counts is whether there is an answer at all, not whether it differs
        // from 0.
        Value given = request["answer"];
        auto button = cell.get<Button>("btn");
        if (given) button.setTitle(given == Accept ? "已同意" : "已拒绝");
        else button.setTitle("同意");
        button.onClick([this, request] {
            answer(request, Accept);
            showRows();
        });
        MyUtil::setButtonEnable(button, !given);
    }

    void refuseAll() {
        for (const auto& [id, request] : rows_.fields())
            if (!request["answer"]) answer(request, Refuse);
        showRows();
    }

    static void answer(const Value& request, Answer type) {
        Value id = request["id"];
        // The own team decides what the request was: without one it is an invitation, with one an
        // application, and each has its own message.
        if (net().mTeamId.empty())
            net().sendPbMsg(C_561_TeamReplayInvite, {{"chrId", id}, {"lv", -1}, {"name", request["name"]}, {"type", type}});
        else net().sendPbMsg(C_560_ResApplyReq, {{"id", id}, {"name", request["name"]}, {"type", type}});
        request.set("answer", type);
        const Value& waiting = net().mTeamApplyList;
        // From back to front, because a removal moves the later entries down. All entries of this
        // player go; one left behind would reopen the row at the next takeRequests().
        for (size_t place = waiting.size(); place >= 1; --place)
            if (waiting[place]["id"] == id) waiting.remove(place);
    }

    Com_listView list_;
    Record rows_;                                  // by player, in the order they came
};
PAGE(Panel_team_message);
