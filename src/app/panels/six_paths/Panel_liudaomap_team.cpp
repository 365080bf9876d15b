// The room of the six-path dungeon in which the player is: its map, its six members, and the leader's terms. {msg = the room}
#include <algorithm>
#include <cctype>

#include "app/manager/config/league.h"
#include "app/manager/config/wardrobe.h"
#include "app/myutil/costs.h"
#include "app/myutil/full_name.h"
#include "app/net/state/guild_id.h"
#include "app/panels/six_paths/dungeon.h"
#include "app/ui/answers.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

namespace {

bool isOwn(const Value& member) { return member["id"] == net().mId; }

// An empty text fails, and so does one with a sign, a point or a space, such as "-3" or "12.5".
// Taking each character as unsigned char matters, because std::isdigit is undefined for negative
// values.
bool isDigits(const std::string& text) {
    return !text.empty() && std::ranges::all_of(text, [](unsigned char c) { return std::isdigit(c) != 0; });
}

void setPlayerModel(Node node, const Value& waixing, int job) {
    enum { kWeapon = 1, kCloth, kFashion, kWeaponFashion, kSex, kStyle };
    // An entry may hold the word "null" for nothing. It becomes an empty Value here, so that it
    // isn't taken for an item id.
    auto entry = [&](int position) { return waixing[position] == "null" ? Value() : waixing[position]; };
    Look::Outfit outfit{.job = job,
                        .sex = entry(kSex).i(),
                        .fashion = entry(kFashion),
                        .style = entry(kStyle).i(),
                        .clothItem = entry(kCloth),
                        .weaponItem = entry(kWeapon)};
    Look look = Look::of(outfit);
    // The weapon's fashion replaces the weapon that Look::of() chose, so it has to come after that
    // call. A look with a suit keeps what it has.
    if (!look.suit && !entry(kWeaponFashion).str().empty())
        look.weapon = GameConfigManager::getFashionShowId(entry(kWeaponFashion), outfit.sex, job, outfit.style).i();
    PlayerFigure(node, {.offset = {-20, -100}}).show(look);
}

Value sample() {
    auto member = [](const Value& id, const char* name, int job, int status, int ready) {
        return Record{
            {"id", id},         {"name", name},    {"zhandouli", 9600000 - job * 430000},
            {"status", status}, {"index", ready},  {"count", 3},
            {"skill", ready},   {"vocation", job}, {"waixing", List{"E3000002", "E3001002"}},
        };
    };
    // The first member has the player's own id and status 1, so the sample shows the leader's
    // view. The third gets 9600000 - 2 * 430000 = 8740000 as its power.
    List members{member(net().mId, "morv_s1.剑客", 0, 1, 0), member("r2", "morv_s2.清风", 1, 0, 1), member("r3", "nelk_s7.血手", 2, 0, 0)};
    return {{"msg", Record{{"id", "m61301_1"},
                           {"mapid", "m61301"},
                           {"x", 1},
                           {"token", "520"},
                           {"zhandouli", 8000000},
                           {"addlist", List{"0"}},
                           {"list", members}}}};
}

}  // namespace

// room_ is the last known state of the room, and setTeamInfo() draws the members and the buttons
// from it. An update from the server replaces it whole, while the player's own ready state is
// written into it after an answer. The two terms go another way: init() reads them once, and from
// then on their texts hold them.
class Panel_liudaomap_team : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liudaomap_team.csb");
        room_ = args["msg"];
        level_ = GameConfigManager::getGameLiuDaoMapLevelCfg(room_["x"].i());
        terms_ = widget.get("lay_terms");
        limit_ = terms_.get<Text>("txt_power").set(numberText(room_["zhandouli"].num()));
        password_ = terms_.get<Text>("txt_password").set(room_["token"]);
        SixPaths::showCard(widget.get("panel_boss"), room_["mapid"], room_["x"].i(), room_["addlist"]);
        SixPaths::bindHelp(widget);
        showCost();

        terms_.get("Image_4").onClick([this] { editLimit(); });
        terms_.get("Image_4_0").onClick([this] { editPassword(); });
        widget.get("btn_start").onClick([this] { startOrGetReady(); });
        widget.get("btn_out").onClick([this] { close(); });
        for (int slot = 1; slot <= SixPaths::kRoomSize; ++slot) {
            slotAt(slot).get("icon").onClick([] { SixPaths::showSkillTip(SixPaths::kSkill); });
            // The lambda captures the slot's number and not its member, so a click acts on whoever
            // stands there after the latest update.
            slotAt(slot).get("Button_14").onClick([this, slot] { removeOrInvite(room_["list"][slot]); });
        }
        on(S_2694_UpdateRoomInfo, ifTold([this](const Value& room) {
            room_ = room;
            setTeamInfo();
            LayerManager::cameUnderTheFinger();    // after one was sent away: the next member
        }));
        on(S_2705_IdMsg, [this] {
            // Cleared before close(), so that onClose() sends no leave message for this closing.
            isInRoom_ = false;
            close();
        });
        on(EVENT_MAP_ENTER, [this] { close(); });
        setTeamInfo();
        return widget;
    }

    // However the window is closed, the player leaves the room.
    void onClose(bool byDispose) override {
        if (!byDispose && isInRoom_) SixPaths::leaveLobby();
    }

private:
    Node slotAt(int slot) const { return widget.get("item_" + std::to_string(slot - 1)); }
    bool isLeader() const { return own()["status"] == 1; }
    bool isReady() const { return own()["index"] == 1; }

    // The result has to be the record inside room_ and not a copy, because refreshReadyStatus()
    // changes the room through it. If no member has the player's id it is empty, and the player
    // then counts as neither leader nor ready.
    Value own() const {
        for (const Value& member : room_["list"].items())
            if (isOwn(member)) return member;
        return {};
    }

    void showCost() const {
        constexpr int kDiamonds = 0, kMoney = 1;
        // Position 1 is the kind and position 2 the amount: {1, 50} reads "50元宝" and is tested
        // with hasMoney(50), {0, 50} reads "50钻石" and is tested with hasDiamonds(50).
        Value kind = level_["consum"][1];
        Value amount = level_["consum"][2];
        Text text = widget.get("txt_cost").get<Text>("text");
        text.set(amount.str() + (kind == kMoney ? "元宝" : "钻石"));
        tintWhile(text, [kind, amount] { return (kind == kMoney && hasMoney(amount)) || (kind == kDiamonds && hasDiamonds(amount)); });
    }

    // The rights are worked out anew on each call, so a player who becomes leader through an
    // update gets touchable terms and the start title at once.
    void setTeamInfo() const {
        for (const char* field : {"Image_4", "Image_4_0"}) terms_.get(field).setTouchable(isLeader());
        for (int slot = 1; slot <= SixPaths::kRoomSize; ++slot) showMember(slotAt(slot), room_["list"][slot]);
        const char* asMember = isReady() ? "取消准备" : "准备";
        widget.get<Button>("btn_start").setTitle(isLeader() ? "开始游戏" : asMember);
        SixPaths::showCounts(widget, own()["count"].i());
    }

    void showMember(Node slot, const Value& member) const {
        slot.get("img_empty").setVisible(!member);
        slot.get("lay_member").setVisible(bool(member));
        // An empty slot offers the invitation to everyone; a taken one offers removal to the
        // leader alone, and not on his own slot. With members in slots 1 to 3 and the leader in
        // slot 1, he sees the button on slots 2 to 6, the others on 4 to 6.
        slot.get<Button>("Button_14").setTitle(member ? "请离队伍" : "邀请").setVisible(!member || (isLeader() && !isOwn(member)));
        if (!member) return;
        MyUtil::loadTextureToVirutalSize(slot.get("icon"), "skill/191001.jpg", true).setGray(member["skill"] != 1);
        slot.get<Text>("txt_name").set(FullName(member["name"].str()).withServer());
        slot.get<Text>("txt_power").set(numberText(member["zhandouli"].num()));
        slot.get("img_leader").setVisible(member["status"] == 1);
        slot.get("img_ready").setVisible(member["index"] == 1);
        setPlayerModel(slot.get("node_effect"), member["waixing"], member["vocation"].i());
    }

    // The leader's terms -------------------------------------------------------------------------------------------

    void editLimit() {
        // Input that isn't purely digits, an empty text included, falls back to the least power
        // the level allows, which setLimit() accepts. A typed number below that least is refused
        // there.
        auto typed = [this](const std::string& text) { setLimit(isDigits(text) ? numberOf(text) : level_["zhanli"].num()); };
        Com_inputPanel({.placeHolder = "输入战力要求", .lastContent = limit_.text(), .maxLen = 9, .callback = whileOpen(typed)});
    }

    void setLimit(double limit) {
        if (limit < level_["zhanli"].num()) return net().showErrTxt("战力要求不能低于地图进入条件");
        auto confirmChange = [] { net().showErrTxt("战力修改成功"); };
        // The old text is captured before the new limit is written over it below, so a refusal can
        // put it back. The store step is empty because the terms aren't kept in room_.
        bool isSent = sendTerms(limit, password_.text(),
                                {.store = [] {}, .draw = confirmChange, .refused = [this, before = limit_.text()] { limit_.set(before); }});
        if (isSent) limit_.set(numberText(limit));
    }

    void editPassword() {
        auto typed = [this](const std::string& text) { setPassword(text); };
        Com_inputPanel({.placeHolder = "输入密码", .lastContent = password_.text(), .maxLen = 3, .callback = whileOpen(typed)});
    }

    void setPassword(const std::string& password) {
        // One message carries both terms, so the limit goes along as it stands in its text. Unlike
        // the limit, the password isn't shown on sending but in the draw step.
        sendTerms(numberOf(limit_.text()), password, {.store = [] {}, .draw = [this, password] {
            password_.set(password);
            net().showErrTxt("密码修改成功");
        }});
    }

    bool sendTerms(double limit, const std::string& password, AskSteps steps) {
        return ask(C_2693_IntStr2Msg, {{"intValue", limit}, {"strValue", room_["id"]}, {"strValue2", password}}, std::move(steps));
    }

    // The members --------------------------------------------------------------------------------------------------

    void startOrGetReady() {
        // A leader asks for the start. A member sends the opposite of his present state: with
        // index 0 he sends 1, and the handler writes that sent 1 into his record, after which the
        // button offers to take it back.
        if (isLeader()) ask(C_2702_NULL, {});
        else
            ask(C_2695_IntIdMsg, {{"intValue", isReady() ? 0 : 1}},
                [this](const Value&, const Value& sent) { refreshReadyStatus(sent["intValue"]); });
    }

    void refreshReadyStatus(const Value& ready) const {
        if (Value member = own()) member.set("index", ready);
        setTeamInfo();
    }

    // The slot's content alone decides between removing and inviting. Who may remove isn't asked
    // here, since showMember() hides the button from the others.
    void removeOrInvite(const Value& member) const {
        if (member) net().sendPbMsg(C_2696_IdMsg, {{"strValue", member["id"]}});
        else if (isInGuild()) net().sendPbMsg(C_2698_YaoqingResp, {{"strValue", room_["id"]}, {"list", List{}}});
        else net().showError("e_25001");
    }

    Value room_, level_;
    Node terms_;
    Text limit_, password_;                        // they hold the terms: an update of the room leaves them alone
    bool isInRoom_ = true;
};
// It goes without delay: he may be on his way into another room.
PANEL(Panel_liudaomap_team, .closeNoDelay = true, .sample = sample);
