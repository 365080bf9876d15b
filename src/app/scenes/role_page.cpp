/*
 * Runs a page with two faces: the account's characters on three cards, and the form for a new one.
 * The page opens on the form when there are no characters, else on the cards with the last played
 * one chosen. Both faces draw their figures through showCard, and the results leave through the
 * callbacks of RolePage. The object is attached to the page, which its button handlers rely on,
 * since they hold a pointer to it.
 */
#include "app/scenes/role_page.h"

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/manager/config/table_files.h"
#include "app/myutil/job_name.h"
#include "app/net/NetClient.h"
#include "app/scenes/login_screen.h"
#include "app/scenes/role_figure.h"
#include "core/random.h"
#include "engine/scroll.h"

namespace {

constexpr int kCards = 3;
constexpr int kJobs = 3;
constexpr int kLongestName = 6;                    // characters

// "yy_s2.云游" is 云游 of the server yy_s2.
std::string shortName(const std::string& name) { return name.substr(name.find('.') + 1); }

// The word lists count from 1, so the draw runs from 1 to the size, both included.
std::string randomName() {
    Value words = game::loadExcelCfg("RoleNames");
    auto pick = [&](Key list) { return words[list][randomInt(1, static_cast<int>(words[list].size()))].str(); };
    return pick("first") + pick("second");
}

class Roles {
public:
    Roles(Node node, Value roles, RolePage calls) : node_(node), roles_(std::move(roles)), calls_(std::move(calls)) {
        node_.get("btn_back").onClick([this] {
            // Back leads from the form to the cards only if there are characters to show;
            // otherwise it leaves the page.
            if (making_ && !roles_.empty()) return showRoles();
            // The callback is copied out before the page goes, because this object belongs to the
            // page and its members may go with it.
            auto back = calls_.back;
            node_.remove();
            back();
        });
        node_.get("btn_play").onClick([this] { calls_.enter(chosen_); });
        // With seven characters the first card steps through 1, 4 and 7; the next would be 10,
        // past the end, so it starts again at 1.
        node_.get("btn_more").onClick([this] { turnTo(first_ + kCards <= count() ? first_ + kCards : 1); });
        node_.get("btn_random").onClick([this] { name().set(randomName()); });
        node_.get("btn_create").onClick([this] { create(); });
        roles_.empty() ? showMaking() : showRoles();
    }

private:
    EditBox name() const { return node_.get<EditBox>("edit_name"); }

    void show(bool making) {
        making_ = making;
        node_.get("lay_roles").setVisible(!making);
        node_.get("lay_create").setVisible(making);
        node_.get("btn_more").setVisible(!making && count() > kCards);
        node_.get<Text>("txt_title").set(making ? "创建角色" : "选择角色");
    }

    int count() const { return static_cast<int>(roles_.size()); }

    void showRoles() {
        show(false);
        turnTo(lastPlayed());
    }

    int lastPlayed() const {                       // its place in the list, else the first
        const Value last = UserConfig::getConf("LastRole");
        for (int place = 1; place <= count(); ++place)
            if (roles_[place]["id"] == last) return place;
        return 1;
    }

    // Three at a time: a merged server may have more of the account's characters.
    void turnTo(int place) {
        // Finds the first place of the group of three: place 5 gives 5 - 4 % 3 = 4, and place 3
        // gives 1.
        first_ = place - (place - 1) % kCards;
        // Places past the end of the list read as empty, and showRole then treats the card as
        // free.
        for (int card = 0; card < kCards; ++card) showRole(cardAt(card), roles_[first_ + card]);
        choose(roles_[place]["id"].str());
    }

    Button cardAt(int card) const { return node_.get<Button>("btn_role" + std::to_string(card + 1)); }
    Button jobAt(int job) const { return node_.get<Button>("btn_job" + std::to_string(job)); }

    void showRole(Button card, const Value& role) {
        // A free card offers a new character only while the account has fewer than three. With
        // four characters, the second turn shows one card and hides two.
        card.setVisible(role || count() < kCards);
        card.get("lay_role").setVisible(bool(role));
        card.get("lay_new").setVisible(!role);
        if (!role) return void(card.onClick([this] { showMaking(); }));
        card.get<Text>("txt_name").set(shortName(role["name"].str()));
        card.get<Text>("txt_level").set(role["lv"].str() + "级  " + jobName(role["vocation"].i()));
        card.onClick([this, id = role["id"].str()] { choose(id); });
    }

    // Redraws the filled cards on show, not just the new choice, so the mark and the light leave
    // the card chosen before.
    void choose(const std::string& id) {
        chosen_ = id;
        for (int card = 0; card < kCards; ++card)
            if (const Value role = roles_[first_ + card]) showCard(cardAt(card), role, role["id"] == id);
    }

    void showMaking() {
        show(true);
        for (int job = 0; job < kJobs; ++job) jobAt(job).onClick([this, job] { chooseJob(job); });
        // A name already typed survives a trip to the cards and back; only an empty field gets a
        // random one. The job is kept likewise in job_.
        if (name().text().empty()) name().set(randomName());
        chooseJob(job_);
    }

    void chooseJob(int job) {
        job_ = job;
        // A role with nothing but a vocation makes the figure wear the default cloth of that job.
        for (int other = 0; other < kJobs; ++other) showCard(jobAt(other), {{"vocation", other}}, other == job);
    }

    static void showCard(Button card, const Value& role, bool chosen) {
        card.get("img_chosen").setVisible(chosen);
        showRoleFigure(card.get("node_figure"), role, chosen);
    }

    void create() {
        std::string wanted = name().text();
        if (wanted.empty()) return net().showErrTxt("请输入角色名");
        // The limit counts characters, not bytes, since a Chinese character takes three bytes in
        // UTF-8.
        if (AppUtil::utfstrlen(wanted) > kLongestName) return net().showErrTxt("角色名最多六个字");
        if (AppUtil::checkInvalidChar2(wanted, false)) return net().showErrTxt("角色名只能用汉字、字母和数字");
        calls_.create(wanted, job_, node_.get<EditBox>("edit_invitation").text());
    }

    Node node_;
    Value roles_;
    RolePage calls_;
    int first_ = 1;                                // on the cards
    std::string chosen_;
    int job_ = 0;
    bool making_ = false;
};

}  // namespace

Node showRolePage(Node scene, const Value& roles, RolePage calls) {
    Node page = LoginScreen::addPage(scene, "UI_role_select.csb");
    page.attach<Roles>(page, roles, std::move(calls));
    return page;
}
