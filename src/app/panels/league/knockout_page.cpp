/*
 * Draws the bracket of one zone and lets the player bet on a guild or watch its battle.
 * askForBracket leads to handleReceiveTaoTaiInfo, which draws the reply and only then asks for the
 * player's bets, since showBets marks them on the drawn bracket. A tap on a guild stores its team
 * text in touzhu_data and opens the pop-up, whose buttons work from that text. drawnAt_ remembers
 * the stage of the drawing, so that a bet is not made from an outdated one.
 */
#include "app/panels/league/knockout_page.h"

#include <algorithm>

#include "app/manager/config/GameConfigManager.h"
#include "app/panels/league/league.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

bool getCanEnterState() { return net().mKfLsJieDuanTime > net().getServerTime(); }

KnockoutPage::KnockoutPage(Node page) : page_(page), popUp_(page.get("lay_touzhu")) {
    popUp_.get("btn_1").onClick([this] { clickTouZhuBtn(); });
    popUp_.get("btn_2").onClick([this] { clickGuanZhanBtn(); });
    MyUtil::clickOtherPlace(page_, [this](const Touch& touch) {
        // The tapped name is spared as well as the pop-up, or the tap that opens the list could
        // also close it.
        if (!popUp_.hit(touch.point) && !tapped_.hit(touch.point)) hideTouZhuList();
    });
    EventProxy events(page_);
    events.addEventListener(S_2254_WorldResp, [this](const Value& event) {
        handleReceiveTaoTaiInfo(event["msg"], event["result"].i() == 0);
    });
    events.addEventListener(S_2259_WorldFamilyInfo, ifGranted([this](const Value& body) { showBets(body["list"]); }));
}

Value KnockoutPage::zoneAndStage() const { return {{"intValue", zhanqu_id}, {"intValue2", League::stage()}}; }

// The bracket ------------------------------------------------------------------------------------------------------

void KnockoutPage::askForBracket(int zone) {
    zhanqu_id = zone;
    net().sendPbMsg(C_2254_IntIdMsg, {{"intValue", zone}});
}

// It is asked for twice. The first good answer stays, whatever comes before or after it.
void KnockoutPage::handleReceiveTaoTaiInfo(const Value& reply, bool isGood) {
    // With a bad, a good and again a bad answer, the first draws an empty bracket, the second
    // replaces it and the third is dropped. clickTouZhuBtn clears the flag when it needs a fresh
    // drawing.
    if (hasGoodBracket_) return;
    hasGoodBracket_ = isGood;
    drawnAt_ = League::stage();
    Bracket::Tapped tapped;
    if (League::stage() < League::Over) tapped = [this](const std::string& team, Node area) { showTouZhuList(team, area); };
    bracket_.emplace(isGood ? reply : Value()).draw(page_.get("lay_bracket"), page_.get("name_model"), tapped);
    std::string champion = bracket_->champion();
    page_.get<Text>("txt_win").set(champion.empty() ? "???" : FullName::ofTeam(champion).withChannel());
    net().sendPbMsg(C_2259_Int2IdMsg, zoneAndStage());
}

bool KnockoutPage::checkIsGameTeam() const {
    auto isOwn = [](const std::string& team) { return League::isOwnGuild(FullName::ofTeam(team)); };
    // Before any answer has come the result is true, as nothing speaks against it yet.
    return !bracket_ || std::ranges::any_of(bracket_->findTouZhuTeam(), isOwn);
}

void KnockoutPage::showBets(const Value& bets) {
    re_touzhu_data.clear();
    for (const Value& bet : bets.items()) re_touzhu_data.insert(bet["strValue"].str());
    if (bracket_) bracket_->markBets([this](const std::string& guildId) { return re_touzhu_data.contains(guildId); });
}

// The pop-up -------------------------------------------------------------------------------------------------------

void KnockoutPage::showTouZhuList(const std::string& team, Node area) {
    constexpr float kGap = 4;
    // Must come before tapped_ changes, because it turns back the arrow of the name tapped before.
    hideTouZhuList();
    touzhu_data = team;
    tapped_ = area;
    Vec2 corner = page_.toLocal(area.toWorld({0, area.height()}));
    // On a page 1000 wide, a name at x 600 gets the pop-up on its left, with the right edge at
    // 596; a name at x 200 and 120 wide gets it on its right, starting at 324. The anchor is at
    // the top, so the lower bound on y keeps the bottom edge on the page.
    bool isRight = corner.x > page_.width() / 2;
    popUp_.setAnchor({isRight ? 1.f : 0.f, 1}).setVisible(true);
    popUp_.setPosition(isRight ? corner.x - kGap : corner.x + area.width() + kGap, std::max(corner.y, popUp_.height()));
    area.get("img_arrow").setRotation(isRight ? -90 : 90);

    std::string guildId = FullName::ofTeam(team).id;
    Button bet = popUp_.get<Button>("btn_1").setTitle("投注");
    net().sendPacketCallBack(C_2260_Int2IdMsg, zoneAndStage(), [this, bet, team, guildId](const Value& body, int result) {
        // The answer may come after the button is gone or after another guild was tapped, and its
        // number must not land on the wrong title.
        if (!bet || result != 0 || team != touzhu_data) return;
        int bettors = 0;
        for (const Value& entry : body["list"].items())
            if (FullName::ofIdFirst(entry["strValue"].str()).id == guildId) bettors = entry["intValue"].i();
        bet.setTitle(formatText(re_touzhu_data.contains(guildId) ? "已投注(%d人)" : "投注(%d人)", {bettors}));
    });
}

// touzhu_data is kept on purpose: both buttons hide the list first and read the text afterwards.
void KnockoutPage::hideTouZhuList() const {
    popUp_.setVisible(false);
    tapped_.find("img_arrow").setRotation(0);
}

void KnockoutPage::clickTouZhuBtn() {
    hideTouZhuList();
    if (touzhu_data.empty()) return net().showErrTxt("投注帮会选择错误");
    if (League::stage() != drawnAt_) {             // a battle has ended since, which the guild may have lost
        // Without this reset the new answer would be ignored, as a good bracket is already there.
        hasGoodBracket_ = false;
        return askForBracket(zhanqu_id);
    }
    int minutes = GameConfigManager::getKflsParamsByKey("world_touzhu_min").i();
    // With 10 minutes set, betting is refused below 600'000 ms and still allowed at exactly that.
    if (GameConfigManager::getCurKfLsLeftTime().left < minutes * 60'000.0)
        return net().showErrTxt(formatText("开赛前%d分钟停止投注", {minutes}));
    List round;
    for (const std::string& team : bracket_->findTouZhuTeam()) round.push(team);
    LayerManager::open("Panel_liansai_touzhu", {{"zhanqu_id", zhanqu_id}, {"sele_info", touzhu_data}, {"team_list", round}});
}

void KnockoutPage::clickGuanZhanBtn() const {
    hideTouZhuList();
    if (getCanEnterState()) net().sendPbMsg(C_2089_IdMsg, {{"strValue", FullName::ofTeam(touzhu_data).id}});
    else net().showErrTxt("本场战斗暂未开启，无法观战");
}
