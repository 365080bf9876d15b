// Dragon pearls, a page of the skill window: all seven summon a guardian dragon, as strong as the lowest of them.
#include "app/manager/config/awakening.h"
#include "app/ui/gear/piece_set_page.h"
#include "app/ui/window.h"

class Panel_longzhu : public PieceSetPage {
public:
    Panel_longzhu()
        : PieceSetPage({.layout = "uilayout/UI_longzhu.csb",
                        .background = "imgbg/longzhu_bg.png",
                        .help = "longzhu_main",
                        .container = ItemConst::longzhuEquipIndex,
                        .titles = "equipLongZhuTitle",
                        .emptyPicture = "longzhu002.png",
                        .wornPicture = "longzhu003.png"}) {}

private:
    Value rowOf(int level) const override { return GameConfigManager::getGameLongZhuByLv(level); }
    void TipsCallBack() const override { net().showError("e_longzhu02"); }
    void explainLock() const override { net().showError("e_longzhu03"); }
};
PANEL(Panel_longzhu);
