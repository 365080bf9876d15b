#include "app/scenes/role_page.h"

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/config/table_files.h"
#include "app/myutil/job_name.h"
#include "app/net/NetClient.h"
#include "app/scenes/login_screen.h"
#include "app/scenes/role_figure.h"
#include "core/random.h"
#include "engine/scroll.h"

namespace {

constexpr size_t kMostRoles = 3;
constexpr int kJobs = 3;
constexpr int kLongestName = 6;                    // characters

// "yy_s2.云游" is 云游 of the server yy_s2.
std::string shortName(const std::string& name) { return name.substr(name.find('.') + 1); }

std::string randomName() {
    Value words = game::loadExcelCfg("RoleNames");
    auto pick = [&](Key list) { return words[list][randomInt(1, static_cast<int>(words[list].size()))].str(); };
    return pick("first") + pick("second");
}

class Roles {
public:
    Roles(Node node, Value roles, RolePage calls) : node_(node), roles_(std::move(roles)), calls_(std::move(calls)) {
        node_.get("btn_back").onClick([this] {
            if (making_ && !roles_.empty()) return showRoles();
            auto back = calls_.back;
            node_.remove();
            back();
        });
        node_.get("btn_play").onClick([this] { calls_.enter(chosen_); });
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
        node_.get<Text>("txt_title").set(making ? "创建角色" : "选择角色");
    }

    void showRoles() {
        show(false);
        for (size_t place = 1; place <= kMostRoles; ++place) {
            Button card = node_.get<Button>("btn_role" + std::to_string(place));
            Value role = roles_[place];
            card.get("lay_role").setVisible(bool(role));
            card.get("lay_new").setVisible(!role);
            if (!role) {
                card.onClick([this] { showMaking(); });
                continue;
            }
            card.get<Text>("txt_name").set(shortName(role["name"].str()));
            card.get<Text>("txt_level").set(role["lv"].str() + "级  " + jobName(role["vocation"].i()));
            card.onClick([this, id = role["id"].str()] { choose(id); });
        }
        choose(lastPlayed());
    }

    std::string lastPlayed() const {
        const Value last = UserConfig::getConf("LastRole");
        for (const Value& role : roles_.items())
            if (role["id"] == last) return last.str();
        return roles_[1]["id"].str();
    }

    void choose(const std::string& id) {
        chosen_ = id;
        for (size_t place = 1; place <= kMostRoles; ++place)
            if (const Value role = roles_[place]) showCard("btn_role" + std::to_string(place), role, role["id"] == id);
    }

    void showMaking() {
        show(true);
        for (int job = 0; job < kJobs; ++job) node_.get("btn_job" + std::to_string(job)).onClick([this, job] { chooseJob(job); });
        if (name().text().empty()) name().set(randomName());
        chooseJob(job_);
    }

    void chooseJob(int job) {
        job_ = job;
        for (int other = 0; other < kJobs; ++other) showCard("btn_job" + std::to_string(other), {{"vocation", other}}, other == job);
    }

    void showCard(const std::string& name, const Value& role, bool chosen) {
        const Button card = node_.get<Button>(name);
        card.get("img_chosen").setVisible(chosen);
        showRoleFigure(card.get("node_figure"), role, chosen);
    }

    void create() {
        std::string wanted = name().text();
        if (wanted.empty()) return net().showErrTxt("请输入角色名");
        if (AppUtil::utfstrlen(wanted) > kLongestName) return net().showErrTxt("角色名最多六个字");
        if (AppUtil::checkInvalidChar2(wanted, false)) return net().showErrTxt("角色名只能用汉字、字母和数字");
        calls_.create(wanted, job_, node_.get<EditBox>("edit_invitation").text());
    }

    Node node_;
    Value roles_;
    RolePage calls_;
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
