// Fashions on moving models: for real money, or for four tasks of the event.
#include <algorithm>

#include "app/control/main_role/MainRole.h"
#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/panels/operator/task_tiles_page.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"

using GameConfigManager::getFashionShowId;

namespace {

class Panel_qdhd_zcsz : public OperatorPage {
public:
    Panel_qdhd_zcsz() : OperatorPage({.layout = "UI_hd_zcsz.csb", .title = "直充时装", .asksAgainOn = {.recharge = true}}) {}

private:
    // The order matters: these values are compared with the "type" of a fashion, from 0 for
    // clothes to 3 for a wing.
    enum FashionType { kClothes, kFootprint, kWeapon, kWing };
    enum Sex { kWoman, kMan };

    // The first reward of a row decides which fashion it sells. A row without one gives an empty
    // Value, which showModel() takes as nothing to show.
    static Value fashionOf(const EventPageRow& row) {
        const Value item = row["rewards"][1]["id"];
        return item ? GameConfigManager::getFashionByItemId(GameConfigManager::plainItemId(item)) : Value();
    }
    // The same fashion has a different look for each sex and job; the job is the player's own.
    static Value lookOf(const Value& fashion, int sex) { return getFashionShowId(fashion["id"], sex, net().mJob); }

    void draw() override {
        showRows("listview", rows(), [this](Node cell, const EventPageRow& offer) {
            showRewards(cell.get("list_reward"), offer["rewards"]);
            // Holds the offer by value, since the button is pressed long after this cell has been
            // drawn.
            auto takeOffer = [this, offer] { claim(offer); };
            PaidOffer(cell).show(
                {.goodId = offer["para"],
                 .status = offer["status"],
                 .claim = takeOffer,
                 .claimTitle = LangConst("txt_qdhd_hyzp9"),
                 .pricePattern = LangConst("txt_hd_zcsz1"),
                 .soldUntil = endTime()});
            const Value fashion = fashionOf(offer);
            cell.get<Text>("txt_name").set(fashion["showName"].str());
            // The cell remembers whose model it holds. A redraw that changes only the status or
            // the price stops here, so the figures are not built again and their animation runs
            // on. The button and the name, which may change, are therefore set before this line.
            if (cell.fields()["fashion"] == fashion["id"]) return;
            cell.fields().set("fashion", fashion["id"]);
            showModel(cell, fashion);
        });
    }

    // All are bound but the bag of coins.
    static void showRewards(Node list, const Value& rewards) {
        constexpr char kCoinBag[] = "I3802008";
        const Value shown = List{};
        for (const Value& reward : rewards.items()) {
            const std::string id = GameConfigManager::plainItemId(reward["id"]);
            // Ids are first brought to their plain form, so a mark that came with the row is
            // dropped; then the coin bag alone becomes "_I3802008".
            shown.push({{"id", id == kCoinBag ? "_" + id : id}, {"count", reward["count"]}});
        }
        MyUtil::showItems(list, shown);
    }

    // What the figure wears that shows a wing, a weapon or a footprint: the clothes on offer, else the player's own.
    Value cloth() const {
        // The first clothes among the rows win; later ones are not looked at.
        for (const EventPageRow& offer : rows().items()) {
            const Value fashion = fashionOf(offer);
            if (fashion["type"] != static_cast<int>(kClothes)) continue;
            const Value wornSex = MainRole::getAttr(Const::net_fashion_type);
            // A worn fashion counts only with both a cloth and a sex other than -1. Its sex then
            // picks the look, which can differ from the player's gender; without one the gender
            // decides.
            const bool wearsOne = !MainRole::getAttr(Const::net_fashion_cloth).str().empty() && wornSex != -1;
            return lookOf(fashion, (wearsOne ? wornSex : MainRole::getAttr(Const::net_gender)).i());
        }
        return MainRole::getAttr(Const::net_cloth_res);
    }

    void showModel(Node cell, const Value& fashion) const {
        constexpr int kSideways = 3;
        constexpr double kRunningFrame = 0.07;
        Node first = cell.get("node_effect");
        Node second = cell.get("node_effect_2");
        // Cleared before the check for a fashion, so a cell that is used again for a row without
        // one does not keep the former figure.
        first.removeChildren();
        second.removeChildren();
        if (!fashion) return;

        const Value look = lookOf(fashion, kWoman);
        const float room = first.parent().width();
        // Clothes need two figures, placed as mirror images: in a room of 400 with the second at
        // 120, the first goes to 400 - 120 = 280.
        first.setX(fashion["type"].i() == kClothes ? room - second.x() : room / 2);        // a single figure stands in the middle
        switch (fashion["type"].i()) {
            case kClothes:
                // The values after the node are the clothes, the weapon and the wing, as the cases
                // below show; 0 leaves one out.
                MyUtil::showPlayerModal(first, look, 0, 0);
                MyUtil::showPlayerModal(second, lookOf(fashion, kMan), 0, 0);
                break;
            case kWing: MyUtil::showPlayerModal(first, cloth(), 0, look); break;
            case kWeapon: MyUtil::showPlayerModal(first, cloth(), look, 0, {.dir = kSideways}); break;
            case kFootprint:
                // A footprint is seen only under a moving figure, so this one runs sideways. The
                // effect is added twice, a little apart and at a lower z-order, to look like a
                // trail behind the feet.
                MyUtil::showPlayerModal(first, cloth(), 0, 0, {.dir = kSideways, .state = Const::STATE_RUN, .delay = kRunningFrame});
                for (Vec2 offset : {Vec2{0, -45}, Vec2{-30, -35}})
                    MyUtil::showBinEffect(look, first, {.offset = offset, .zOrder = -1, .forceCreate = true});
                break;
            default: break;
        }
    }
};
PAGE(Panel_qdhd_zcsz, .daily = true, .sample = sampleTab(30));

// Its tiles fill from below, and a fashion with several models shows one after the other.
class Panel_qdhd_yssz : public TaskTilesPage {
public:
    Panel_qdhd_yssz() : TaskTilesPage({.layout = "UI_yshd_yssz.csb", .title = "元素时装"}, "btn_free") {}

    // The rotation repeats until it is stopped, so it must not go on drawing models for a closed
    // page.
    void onClose(bool) override { widget.stopTimer(rotation_); }

private:
    void drawTile(Node tile, const Task& task, int number) override {
        constexpr Size kIcon{92, 90};
        // 3 of 4 gives 0.75, and so a height of 67.5 out of 90. A target of 0 would divide by zero
        // and counts as empty; progress past the target stays at 1.
        const double fill = task.target > 0 ? std::clamp(task.progress / task.target, 0.0, 1.0) : 0;
        for (auto [node, picture] : {std::pair{"img_num", "yssz_num_%d.png"}, {"ibg", "yssz_ibg_%d.png"}, {"icon", "yssz_icon_%d.png"}})
            MyUtil::loadTextureToVirutalSize(tile.get(node), formatText(picture, {number}), true);
        tile.get("lay").setSize({kIcon.w, kIcon.h * static_cast<float>(fill)});
        showWords(tile.get("txt"), task.words);
        tile.get("txt_go").setVisible(task.tab && fill < 1);
        tile.onClick([this, tab = task.tab, fill] {
            // A finished task answers with a message and does not open its tab. A task without a
            // tab does nothing.
            if (tab && fill >= 1) net().showErrTxt(ActiveLangConst("txt_yssz_1"));
            else if (tab) goToTab(tab);
        });
    }

    void drawFashion(const Value& itemId) override {
        constexpr double kEach = 2;                // seconds
        constexpr int kModels = 4;
        // Stopped before anything else, so neither a second rotation nor the base's single model
        // has an old timer drawing over it.
        widget.stopTimer(rotation_);
        const Value fashionId = GameConfigManager::getItemInfo(itemId)["useMPPar"][1][1];
        const Value models = fashionId ? GameConfigManager::getFashionById(fashionId)["swModel"] : Value();
        if (models.empty()) return TaskTilesPage::drawFashion(itemId);

        // The node and the models are copied into the function, because the timer calls it after
        // drawFashion() has returned. A number without a model changes nothing, so the last one
        // shown stays for that turn.
        auto show = [place = widget.get("node_effect"), models](int number) {
            if (!models[number]) return;
            MyUtil::showBinCloth(place, models[number], {.offX = kModelOffset.x, .offY = kModelOffset.y, .isBig = true});
        };
        show(1);
        rotation_ = widget.every(kEach, [show, shown = 1](double) mutable {
            // Runs 2, 3, 4, 1 and round again, as model 1 was already shown before the timer
            // started. With two models the first stands for 2 seconds and the second for 6.
            shown = shown % kModels + 1;
            show(shown);
        });
    }

    int rotation_ = 0;                             // timer
};
PAGE(Panel_qdhd_yssz, .sample = sampleTab(80));

}  // namespace
