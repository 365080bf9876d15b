// The league's hall of fame: four players of each past season, from a design table.
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/full_name.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

namespace {

// The positions in an entry of a season
enum Column { Player = 1, Guild, Job, Sex, FashionSex, WingLevel, Fashion, WeaponFashion, WingFashion, WeaponItem, ClothItem, Badge };

std::string seasonName(const Value& season) { return formatText("第%s届", {season["name"]}); }

// An entry has two columns for the sex, and the figure is built from FashionSex. An empty wing
// level is passed on as no level at all, which keeps it apart from a level of 0.
Look lookOf(const Value& entry) {
    bool hasWing = !entry[WingLevel].str().empty();
    return Look::of(
        {.job = entry[Job].i(),
         .sex = entry[FashionSex].i(),
         .fashion = entry[Fashion],
         .weaponFashion = entry[WeaponFashion],
         .wingFashion = entry[WingFashion],
         .clothItem = entry[ClothItem],
         .weaponItem = entry[WeaponItem],
         .wingLevel = hasWing ? std::optional(entry[WingLevel].i()) : std::nullopt});
}

// "B2": the second post of the guild that came second.
void showBadge(Node badge, std::string code) {
    constexpr const char* kPosts[]{"帮主", "副帮主", "长老", "精英"};
    constexpr int kChampion = 1, kRunnerUp = 2;
    // The default has to come first: code[0] and substr(1, 1) below both need at least one
    // character.
    if (code.empty()) code = "A1";
    // The letter gives the post counted from 0 and the digit the guild's rank. "B2" gives post 1
    // and rank 2, and so the picture img_mrt_2_1.png, while "C1" gives img_mrt_3.png.
    int post = code[0] - 'A';
    int rank = static_cast<int>(numberOf(code.substr(1, 1), kChampion));
    // Only the first two ranks have a picture, so the node is hidden for any other.
    Node type = badge.get("img_type").setVisible(rank == kChampion || rank == kRunnerUp);
    if (rank == kChampion) showWordedArt(type, "img_kfls_gjbh.png", "冠军帮会");
    if (rank == kRunnerUp) showWordedArt(type, "img_kfls_yjbh.png", "亚军帮会");
    Node position = badge.get("img_pos").setVisible(post >= 0 && post < std::ssize(kPosts));
    std::string picture = formatText("img_mrt_%d%s.png", {post + 1, rank == kRunnerUp ? "_1" : ""});
    // The visibility set above carries the range check, so kPosts is read only for the letters A
    // to D.
    if (position.visible()) showWordedArt(position, picture, kPosts[post], "header");
}

}  // namespace

class Panel_liansai_mingrentang : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_liansai_mrt.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_kfls_mrt.jpg", true);
        MyUtil::downAndLoadTexture(widget.get("img_mark"), "imgbg/img_kfls_bg.png", true);
        return widget;
    }

    void onOpen(const Value&) override {
        Value seasons = GameConfigManager::getKflsMingRenTangCfgs();
        List names;
        for (const Value& season : seasons.items()) names.push(seasonName(season));
        // The seasons are captured by value, because the drop-down calls this after onOpen() has
        // returned.
        auto pickSeason = [this, seasons](const Value& index) { refreshViewShow(seasons[index]); };
        dropDown(widget.get("img_liebiaoxialabg"),
                 {.choices = DropDown::numbered(names), .chosen = seasons.size(), .picked = pickSeason, .list = "list_grade"});
        // Positions start at 1, so the size is also the place of the last season, which is both
        // preselected and drawn here.
        refreshViewShow(seasons[seasons.size()]);
    }

private:
    void refreshViewShow(const Value& season) const {
        int slot = 0;
        // The four columns fill the places 1 to 4 in this order, and the number forms the names of
        // the place's nodes: BInfo goes to txt_name_2, txt_family_2, img_dz_2 and grade_2.
        for (std::string_view column : {"AInfo", "BInfo", "CInfo", "DInfo"}) {
            Value entry = season[column];
            std::string number = std::to_string(++slot);
            widget.get<Text>("txt_name_" + number).set(FullName(entry[Player].str()).withServer());
            widget.get<Text>("txt_family_" + number).set(FullName(entry[Guild].str()).withServer());
            PlayerFigure(widget.get("img_dz_" + number).get("node")).show(lookOf(entry));
            showBadge(widget.get("grade_" + number), entry[Badge].str());
        }
    }
};
PANEL(Panel_liansai_mingrentang);
