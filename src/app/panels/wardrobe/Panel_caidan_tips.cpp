// The tip of an item whose buff changes how the player looks: {itemId, actions}.
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/myutil/own_look.h"
#include "app/panels/wardrobe/fashions.h"
#include "app/ui/widgets/block_tip.h"
#include "app/ui/window.h"

// Builds a tip from the item's config row: its name, a stage with a preview of the buff, up to two
// blocks of text and the buttons handed in. The buff's name picks the preview, either a piece of
// art alone or the player's own figure with an effect.
class Panel_caidan_tips : public BlockTip {
public:
    Node init(const Value& args) override {
        Value item = GameConfigManager::getItemInfo(args["itemId"]);
        // An unknown item gives an empty node, and nothing is built for it.
        if (!item) return {};
        begin(ItemConst::getItemName(args["itemId"]));
        preview(item["useMPPar"][1][1], stages(1)[0]);
        if (Value text = item["desc"][1]) addBlock(LangConst("txt_fashion_desc"), text.str());
        if (Value text = item["desc2"][1]) addBlock("", text.str());
        return finish(args["actions"]);
    }

private:
    // A buff with none of these names leaves the stage empty.
    static void preview(const Value& buff, Node stage) {
        if (buff == "caidan01") {
            Wardrobe::showArt(stage, 470517, "emblem:pink spark -", {.offset = {-20, 40}});
        } else if (buff == "caidan03") {
            showPlayer(stage, Const::DIR_DOWN);
            constexpr int kStageGlow = 409004;
            MyUtil::showBinEffect(kStageGlow, stage, {.offset = {0, -20}});
        } else if (buff == "caidan04") {
            showPlayer(stage, Const::DIR_DOWN_RIGHT);
            // The low order puts the sword behind the figure, and both face the same way so that
            // they fit together.
            MyUtil::showBinEffect(Wardrobe::kLeagueSwordArt, stage, {.offset = {22, -41}, .zOrder = -100, .dir = Const::DIR_DOWN_RIGHT});
        }
    }

    static void showPlayer(Node stage, int direction) {
        const Look look = currentLook();
        MyUtil::showPlayerModal(stage, look.cloth, look.weapon, look.wing, {.dir = direction});
    }
};

static Value sample() {
    Record use{{"name", "使用"}, {"actType", "bagUseItem2"}, {"params", Record{}}};
    return {{"itemId", "I29007003"}, {"actions", List{use}}};
}
PANEL(Panel_caidan_tips, .layerLv = 4, .shade = 1, .sample = sample);
