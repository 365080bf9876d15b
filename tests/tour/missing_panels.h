// The windows and pages that code or tables name and this client does not have. Any other unknown name fails the tour.
// The README tells the player's side of it, under "What it does not do".
#pragma once
#include <set>
#include <string>

// clang-format off
inline const std::set<std::string> kMissingPanels{
    // Reincarnation: it has no button on the HUD and no hint.
    "Panel_zhuanshi_base",

    // The zodiac realm: nothing leads there, and on its maps the tasks stay in the tracker's place.
    "Panel_zodiac", "Panel_zodiactab",

    // Pop-ups that the character's page would close with itself. Nothing opens them.
    "Panel_avatar_attr", "Panel_fashion_yigui", "Panel_huanzhuang",

    // Families of operator events: such an event has no button.
    "Panel_yyhd_jxfl", "Panel_yyhd_llbt", "Panel_yyhd_rymb", "Panel_yyhd_sdxb", "Panel_yyhd_sjzp", "Panel_yyhd_xbsd",
    "Panel_yyhd_xbsd_geren", "Panel_yyhd_xhlc", "Panel_yyhd_xhzg", "Panel_yyhd_xnkj", "Panel_yyhd_xszc", "Panel_yyhd_ygys",
    "Panel_yyhd_yjcf", "Panel_yyhd_ymzq", "Panel_yyhd_zcjb", "Panel_yyhd_zsdb", "Panel_yyhd_zsffl", "Panel_yyhd_zsndj",

    // Pages of operator events: such a tab says "活动页面暂未配置".
    "Panel_znq_ssml", "Panel_zshd_dbcz", "Panel_zshd_zszk", "Panel_zsjj_czhl", "Panel_zsjj_sglj", "Panel_zsjj_szbg", "Panel_zsjj_szgm",
};
// clang-format on
