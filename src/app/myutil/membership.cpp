/*
 * Reads a membership status into three numbers and turns them into pictures, rich-text markup and
 * the look of a button. Each status is parsed by getKZLZState, and both the panel and the markup
 * take their file names from getKZLZIconPath, so the two can't drift apart. The button is given no
 * status: it reads the player's own from net().
 */
#include "app/myutil/membership.h"

#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/texts.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "native/system_util.h"

namespace MyUtil {

Membership getKZLZState(const Value& status) {
    if (status.isRecord()) return {status["type"].i(), status["currentX"].i(), status["currentY"].i()};
    auto parts = util::split(status.str(), ",");
    // Pads a short or empty text, so that reading the third number stays within the parts.
    parts.resize(3);
    auto number = [&](size_t i) { return Value(parts[i]).i(); };
    return {number(0), number(1), number(2)};
}

void setKZLZIcon(Node panel, const Value& status) {
    Membership member = getKZLZState(status);
    panel.setVisible(member.level > 0);
    // The level alone decides whether the panel shows; the year and super numbers only change its
    // pictures.
    if (member.level <= 0) return;
    panel.get("img_lz").setX(member.year > 0 ? 0 : 26);
    panel.get("img_year").setVisible(member.year > 0);
    loadTextureToVirutalSize(panel.get("img_lz"), getKZLZIconPath(status).level);
}

MemberIcons getKZLZIconPath(const Value& status) {
    if (!status) return {};
    Membership member = getKZLZState(status);
    // The super number goes before the level: "3,1,2" gives hhlz_2.png with lz_year.png, "3,0,0"
    // gives ptlz_3.png alone.
    std::string level = member.super > 0 ? "hhlz_" + std::to_string(member.super) : "ptlz_" + std::to_string(member.level);
    return {level + ".png", member.year > 0 ? "lz_year.png" : ""};
}

std::string getKZLZIconHtmlTxt(const Value& status) {
    MemberIcons icons = getKZLZIconPath(status);
    std::string text;
    for (const std::string& icon : {icons.level, icons.year})
        if (!icon.empty()) text += "<img src='" + icon + "'/>";
    return text;
}

struct ButtonFace { const char *picture, *title; };

// A member is asked to renew, all others to join.
static ButtonFace buttonFace(int type) {
    constexpr int kYearly = 2;
    const Membership own = getKZLZState(net().zuanInfo);
    if (type == kYearly) return own.year > 0 ? ButtonFace{"lz_btn_xf2.png", "续费年费会员"} : ButtonFace{"lz_mrlb_4.png", "开通年费会员"};
    return own.level > 0 ? ButtonFace{"lz_btn_xf.png", "续费会员"} : ButtonFace{"lz_mrlb_3.png", "开通会员"};
}

// The face is chosen now, so a membership that changes later needs another call.
void setKZLZBtn(Button button, int type) {
    const ButtonFace face = buttonFace(type);
    button.load(face.picture).setTitle(face.title);
    button.onClick([type] { openMembershipPage(type); });
}

void openMembershipPage(int kind) {
    std::string address = ActiveManager::getKZLZUrl(kind);
    if (address.empty()) showTxtTips("会员服务暂未开放");
    else CCSystemUtil::showWebView(address);
}

}  // namespace MyUtil
