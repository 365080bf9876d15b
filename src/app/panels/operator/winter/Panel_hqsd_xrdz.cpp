// A snowman that grows with the tokens sent to it. Row 1 has the progress, "token:price" in its "para", and in "awardDesc" what
// sending may give. Rows 2 to 5 are the stages, and the last row has the final reward.
#include "app/manager/TipsManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

// Draws the whole page anew from the event's rows: words, account, gifts and final reward first,
// then the four stages. The two buttons claim row 1 and then ask the server again, so what they
// change comes back as new rows and not through local edits. A stage that can be claimed claims
// its own row. The furthest stage passed also chooses the snowman's picture.
class Panel_hqsd_xrdz : public OperatorPage {
public:
    Panel_hqsd_xrdz() : OperatorPage({.layout = "UI_hqsd_xrdz.csb", .title = "雪人大战", .belongs = Belongs::ById}) {}

private:
    static constexpr int kStages = 4;

    void build() override {
        // Both buttons claim row 1. The "-1" in strValue2 is what tells this one from btn_send.
        widget.get<Button>("btn_buy").onClick([this] { claim(row(1), {.then = Then::AsksAgain, .count = {}, .strValue2 = "-1"}); });
        widget.get<Button>("btn_send").onClick([this] { claim(row(1), {.then = Then::AsksAgain, .count = {}}); });
    }

    void draw() override {
        constexpr int kRules = 4;
        showWords(widget.get("panel_desc"), descPart(kRules).str());
        drawAccount();
        drawGifts();
        drawFinalReward();

        int highestPassed = 0;
        // Stage n lies in row n + 1, because row 1 is the account. The last passed stage counts,
        // even if one before it is not passed.
        for (int number = 1; number <= kStages; ++number) {
            drawStage(number, row(number + 1));
            if (isPassed(row(number + 1))) highestPassed = number;
        }
        // The picture lags one stage behind: 0, 1 or 2 passed stages give picture 1, 3 give
        // picture 2 and 4 give picture 3.
        MyUtil::loadTextureToVirutalSize(widget.get("img_xueren"), formatText("hqsd_img_%d.png", {std::max(1, highestPassed - 1)}), true);
    }

    // A stage that waits to be claimed counts as passed just like a claimed one.
    static bool isPassed(const EventPageRow& stage) { return stage["status"].i() != Const::Active_NotGet; }

    void drawAccount() const {
        const Value terms = paraOf(row(1));
        const double price = terms[2].num();
        followWords(widget.get("txt_cost"), [price] { return ActiveLangConst("txt_hqsd_xrdz_1") + colored(price, hasDiamonds(price)); });
        showWords(widget.get("txt_num"), ActiveLangConst("txt_hqsd_xrdz_2") + colored(inBag(terms[1]), true));
        showWords(widget.get("txt_show"), ActiveLangConst("txt_hqsd_xrdz_4") + colored(row(1)["counter"].num(), true));
    }

    void drawGifts() const {
        constexpr size_t kAbove = 2;
        const Value above = List{};
        const Value below = List{};
        // The first two gifts go above and the rest below, so five gifts split into two and three.
        for (const Value& gift : util::splitList(row(1)["awardDesc"], ":").items()) (above.size() < kAbove ? above : below).push(gift);
        MyUtil::showItems(widget.get("list_top"), above);
        MyUtil::showItems(widget.get("list_bottom"), below);
    }

    void drawFinalReward() const {
        const Value reward = lastRow()["rewards"][1];
        Node place = widget.get("lay_final").setVisible(bool(reward));
        // Without a reward the place stays hidden, and nothing is read from the reward.
        if (!reward) return;
        showReward(place.get("icon"), reward);
        showWords(place.get("txt_tips"), ActiveLangConst("txt_hqsd_xrdz_3", ItemConst::getItemName(reward["id"])));
    }

    void drawStage(int number, const EventPageRow& stage) {
        // Indexed by number - 1. Stage 1 has no label and is skipped below, and the names run
        // backwards: stage 2 writes to txt_zk_7, stage 4 to txt_zk_5.
        constexpr const char* kLabels[kStages] = {"", "txt_zk_7", "txt_zk_6", "txt_zk_5"};
        const bool claimable = stage["status"] == Const::Active_CanGet;
        widget.get("panel_bar_" + std::to_string(number)).setVisible(isPassed(stage));
        if (number > 1) widget.get<Text>(kLabels[number - 1]).set(stage["conditoDesc"].str());

        Node picture = widget.get("img_r" + std::to_string(number)).setVisible(bool(stage));
        picture.setGray(stage["status"] == Const::Active_HasGet);
        RedNodeManager::showRed(picture, claimable);
        // The row and its state are captured by value, so a click acts on what was drawn. Unless
        // the stage can be claimed, the click shows the tips of its first reward.
        picture.onClick([this, stage, claimable] {
            if (claimable) claim(stage, {.count = {}});
            else if (const Value reward = stage["rewards"][1]) TipsManager::show(reward["id"]);
        });
    }
};
PAGE(Panel_hqsd_xrdz, .sample = sampleTab(119));

}  // namespace
