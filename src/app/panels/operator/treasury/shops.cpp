// The exchange and the discount shop beside the vault.
#include "app/panels/operator/shop_pages.h"

namespace {

class Panel_bbly_hzdj : public ItemExchangePage {
public:
    Panel_bbly_hzdj()
        : ItemExchangePage({
              .layout = "UI_flps_jfsj.csb",
              .title = "徽章兑奖",
              .belongs = Belongs::ById,
              .header = Header::CountDown,
              .hasHelp = true,
          }) {}

private:
    // The layout is shared with pages of the welfare treasury, so the score picture has to be
    // replaced with this event's own.
    void build() override { MyUtil::loadTextureToVirutalSize(widget.get("img_score"), "bbly_bg_13.png", true); }
};
PAGE(Panel_bbly_hzdj, .daily = true, .sample = sampleTab(118));

// Everything but the options comes from the discount shop. It has no countdown header, unlike the
// exchange above.
class Panel_bbly_yzsg : public DiscountShopPage {
public:
    Panel_bbly_yzsg()
        : DiscountShopPage({.layout = "UI_bbly_yzsg.csb", .title = "一折闪购", .belongs = Belongs::ById, .hasHelp = true}, "bbly_yzsg") {}
};
PAGE(Panel_bbly_yzsg, .daily = true, .sample = sampleTab(116));

}  // namespace
