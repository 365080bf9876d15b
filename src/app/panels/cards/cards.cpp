/*
 * Reads the player's cards, stars and spirit from the network state, joins them with the
 * configuration rows and draws them for the card pages. Nothing is cached here: each call looks
 * the values up again, so a page stays current by redrawing when followSpirit() or followCards()
 * calls it back.
 */
#include "app/panels/cards/cards.h"

#include "app/manager/config/skills.h"
#include "app/manager/config/treasures.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

namespace Cards {

Value wornAt(int tier, int slot) { return getCardInfo(net().mCardList[tier][slot].str()); }
int starAt(int tier, int slot) { return net().mCardStarList[tier][slot].i(); }

Value records(const CardTest& passes) {
    List found;
    // The test gets the configuration row, but the record is what is kept, since only it carries
    // the count and the binding.
    for (const auto& [slot, record] : net().getBagItemInfo(ItemConst::cardIndex).fields())
        if (Value card = cardOf(record); card && (!passes || passes(card))) found.push(record);
    // Ids compare as text, so of two ids "I10" would come before "I9".
    found.sort([](const Value& a, const Value& b) { return a["id"].str() < b["id"].str(); });
    return found;
}

Value cardOf(const Value& record) { return getCardInfo(record["id"].str()); }
int copiesOf(const Value& cardId) { return net().getItemCountById(ItemConst::cardIndex, cardId); }
double spirit() { return playerValue(Const::attr_shenka_exp); }

Color gradeColor(const Value& grade) { return Const::color_quality_4b[grade.i()]; }

Com_item showRecord(Node cell, const Value& record, std::function<void()> tapped) {
    MyUtil::ItemInfo info{.id = record["id"], .count = record["count"], .is_bind = record["isBinded"].i(), .showEffect = false};
    // Without an id the callback is dropped, so an empty cell never calls a page with an empty
    // record.
    if (record["id"] && tapped) info.clickCall = std::move(tapped);
    return MyUtil::setItemInfo(cell, info);
}

// The callback runs only at changes, after the text has its new number; a caller that needs a
// first drawing does it itself.
void followSpirit(Node text, std::function<void()> changed) {
    text.as<Text>().set(spirit());
    EventProxy(text).addEventListener(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_shenka_exp}, [text, changed = std::move(changed)] {
        text.as<Text>().set(spirit());
        if (changed) changed();
    }));
}

// Two events are needed: one brings the containers as a whole, the other single changes, which
// isCard narrows to the card container.
void followCards(Node page, std::function<void()> changed) {
    auto isCard = [](const Value& change) { return change["posX"] == ItemConst::cardIndex; };
    EventProxy events(page);
    events.addEventListener(S_314_InitItemsControlerResp, [changed](const Value&) { changed(); });
    events.addEventListener(EVENT_BAG_CHANGE, ifItemsChanged(isCard, changed));
}

void bindHelp(Node button, const Value& text) {
    button.onClick([text] { LayerManager::open("Panel_sys_desc", {{"desc", text}}); });
}

void showCardSkill(Node box) {
    constexpr int kLastPlainLevel = 2;
    // An unlearnt skill has level 0 and is raised to 1, so that a row can be looked up.
    const int level = std::max(1, net().getSkill(Const::SKILL_CARD)["lv"].i());
    const Value skill = getSkill(Const::SKILL_CARD, level);
    // Levels 1 and 2 use the picture named by their own id; from level 3 on one fixed picture
    // serves.
    const std::string icon = level <= kLastPlainLevel ? "skill/" + skill["id"].str() + ".jpg" : "skill/150001002.jpg";
    MyUtil::setSkillInfo(box.get("node_icon"), Const::SKILL_CARD);
    showArtOver(box.get("img_skill"), icon);
    box.get<Text>("txt_skill_name").set(skill["name"]);
    box.get<Text>("txt_skill_type").set(LangConst["skill_type_" + skill["type"].str()]);
    box.get<Text>("txt_skill_cd").set(LangConst("skill_cd_for", skill["cd"].num() / 1000));
    box.get<UIRichText>("txt_skill_desc").setString(skill["desc"].str() + skill["desc1"].str());
}

std::vector<DropDown::Choice> gradeLimits() {
    // The three names get the values 2, 3 and 4, which double as the grades that colour them.
    std::vector<DropDown::Choice> limits = DropDown::numbered(List{"优秀以下", "无暇以下", "卓越以下"}, kLowestLimit);
    for (DropDown::Choice& limit : limits) limit.color = gradeColor(limit.value);
    return limits;
}

}  // namespace Cards
