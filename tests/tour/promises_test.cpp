// What a lit button of an event does, its window says before. When it refuses, the condition stands in the texts or the rules. When it
// sells or gives, they name the price and the goods.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>
#include <regex>
#include <set>
#include <string>

#include "all_systems.h"
#include "app/const/ItemConst.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/labels.h"
#include "app/ui/widgets/Com_item.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/inspect.h"
#include "practice/showcase.h"

namespace {

// Answers that need no words before.
const std::set<std::string> kSaidOtherwise{
    "购买成功",                                    // no refusal
    "已复制到剪切板",                              // the same
    "已向帮会求助，帮众正在赶来",                  // the same
    "目标已达成",                                  // "600/600"
    "奖励已经领取",                                // the reward is grey
    "活动时间未到",                                // the window has the hours
    "活动已结束",                                  // its clock stands at 00:00:00
    "请选择物品",                                  // nothing is chosen yet
    "背包中没有符合条件的装备",                    // "(0)"
    "BOSS悬赏将在175级开启",                       // "当前地图没有目标" comes with it, since the window would tell where they are
};
const std::set<std::string> kLeftOut{
    // What these windows come with is missing when they are opened for the test:
    "Panel_kf_wc_sqlb",                            // a request to join the alliance
    "Panel_operation",                             // goods of one's own in the auction
    "Panel_trialfinish",                           // a trial that is over
    "Panel_yabiao_finish",                         // an escort that is over
    "Panel_yyhd_gbfl",                             // an event that the newcomer doesn't have
    // These say it in a way that the test doesn't understand:
    "Panel_qdhd_qfboss",                           // by the hours of its bosses
    "Panel_hfhd_zsfl",                             // two gifts of diamonds, which come as one
    "Panel_flps_czfl",                             // diamonds that are paid, and more that come back
    "Panel_flsxc_lu",                              // the list prices, and by how much they fall at which hour
};

const char* const kSystems[]{
    "activity",   "battle_pass", "bounty",       "carnival", "city_war", "cross_server", "deals",  "escort", "events",  "hangup",
    "invest",     "league",      "mining",       "offers",   "operator", "opensvr",      "palace", "perks",  "popup",   "recharge",
    "red_packet", "sales",       "timed_events", "tower",    "treasury", "trial",        "vip",    "week",   "welfare", "wheels"};

constexpr char kDiamonds[] = "钻石", kGoalIsOpen[] = "活动条件尚未满足";

class Promises : public ClientTest, public testing::WithParamInterface<const char*> {
protected:
    void judgeAll() {
        for (const Sight& sight : showcase_.emplace().survey())
            if (Showcase::systemOf(sight.subject) == GetParam() && !kLeftOut.contains(sight.subject) && isOpen(sight)) judge(sight);
    }

private:
    static bool isOpen(const Sight& sight) {
        return sight.window.empty() || FunManager::checkIsOpen(sight.window, sight.tabs.empty() ? Value() : Value(sight.tabs[0]), true);
    }
    bool show(const Sight& sight) {
        try {
            showcase_->clear();
            showcase_->show(sight);
            return true;
        } catch (const std::runtime_error&) {
            return false;
        }
    }

    bool isAlone(const Sight& sight) const { return Showcase::shown(sight) && showcase_->surfaces().size() == 1; }

    static std::string wordsOf(Node window) {
        std::string words;
        for (const Inspect::Writing& writing : Inspect::writings(window)) words += writing.words + " ";
        return words;
    }
    // What a countdown shows goes on by itself.
    static std::string withoutTimes(const std::string& words) {
        static const std::regex time(R"(\d+(天|小时|时|分|秒|(:\d+)+))");
        return std::regex_replace(words, time, "");
    }
    static bool isLit(Node button) {
        for (; button; button = button.parent())
            if (button.gray()) return false;
        return true;
    }
    // By name, since what is bound has an id of its own.
    std::map<std::string, double> possessions() {
        std::map<std::string, double> all{{kDiamonds, net().getDiamond()}, {"元宝", static_cast<double>(net().mMoney)}};
        for (const Value& item : server.state()["items"].items())
            all[ItemConst::getItemName(item["id"])] += std::max(1.0, item["count"].num());
        return all;
    }
    static std::string namesOfIcons(Node node) {
        if (!node.visible()) return "";
        if (scene::isKind(node, "Com_item")) {
            const Com_item icon(node.id());
            return icon.getItemID() ? ItemConst::getItemName(icon.getItemID()) + "*" + icon.param().count.str() + " " : "";
        }
        std::string names;
        for (const Node& child : node.children()) names += namesOfIcons(child);
        return names;
    }

    // Its numbers, and a phrase of it; of what lacks, the name.
    static bool says(const std::string& window, const std::string& refusal) {
        static const std::regex number(R"(\d+)");
        for (std::sregex_iterator found(refusal.begin(), refusal.end(), number), end; found != end; ++found)
            if (!has(window, found->str())) return false;
        const std::vector<std::string> characters = MyUtil::convertToCharTable(refusal);
        const bool lacks = refusal.ends_with("不足");
        const size_t phrase = lacks ? 2 : 3, first = lacks ? characters.size() - 4 : 0;
        for (size_t at = first; at + phrase <= characters.size(); ++at) {
            std::string words;
            for (size_t next = at; next < at + phrase; ++next) words += characters[next];
            if (has(window, words)) return true;
            if (lacks) break;
        }
        return false;
    }

    // "累计翻牌：8/16", "今日还需充值1000钻石" and the like stand at the button, or else for a whole part of the window.
    static bool hasOpenGoal(Node button) {
        static const std::regex goal(R"((\d+)/(\d+)|(?:还需|再充值)\D*(\d+)|达到(\d+)级|会员专享)");
        for (Node part = button; part; part = part.parent()) {
            const std::string words = wordsOf(part);
            std::sregex_iterator found(words.begin(), words.end(), goal);
            const std::sregex_iterator end;
            if (found == end) continue;
            return std::any_of(found, end, [](const std::smatch& told) {
                auto number = [&](size_t group) { return std::stod(told[group]); };
                if (told[1].matched) return number(1) < number(2);
                if (told[3].matched) return number(3) > 0;
                return !told[4].matched || number(4) > net().mLevel;
            });
        }
        return false;
    }

    static bool has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }
    // One row's goods. What is free may surprise.
    static bool sells(const std::string& button) {
        auto isIn = [&](const char* word) { return has(button, word); };
        return std::ranges::any_of(std::array{"购买", "领取", "兑换", "投资", "续费"}, isIn) &&
               std::ranges::none_of(std::array{"一键", "全部", "免费"}, isIn);
    }
    // What came or went without a word: the diamonds by their number, goods by their name, or that of their kind ("千足妖蛛·无瑕").
    static std::string unnamed(const std::map<std::string, double>& before, const std::map<std::string, double>& after,
                               const std::string& window) {
        std::string all;
        for (const auto& [name, count] : after) {
            const double more = count - (before.contains(name) ? before.at(name) : 0);
            const std::string words = name == kDiamonds ? numberText(std::abs(more)) : name.substr(0, name.find("·"));
            if (more != 0 && name != "元宝" && !has(window, words)) all += " " + name + "*" + numberText(more);
        }
        return all;
    }

    struct Press {
        std::string button, refusal, window;
    };

    void judge(const Sight& sight) {
        constexpr int kOfOneLook = 4;              // rows of a list
        std::vector<Press> refused;
        std::map<std::string, int> pressed;
        std::string rules;
        if (!show(sight)) return;
        for (size_t at = 0; isAlone(sight) || show(sight); ++at) {
            const std::vector<Node> buttons = Inspect::buttons(Showcase::windowOf(sight));
            if (at >= buttons.size()) break;
            const Node button = buttons[at];
            const std::string name = button.name() + " " + wordsOf(button);
            // An icon shows its item.
            if (!isLit(button) || button.name() == "btn_close" || button.name() == "icon" || ++pressed[name] > kOfOneLook) continue;
            const std::string window = wordsOf(Showcase::windowOf(sight));
            std::string promised = window + namesOfIcons(Showcase::windowOf(sight));
            const std::map<std::string, double> owned = possessions();
            hearFloatingTexts();
            server.requests.clear();
            button.click();
            Showcase::settle();
            if (!promptText().empty()) {
                promised += plainText(promptText());
                confirm();
                Showcase::settle();
            }
            if (const Panel* opened = LayerManager::getPanelByName("Panel_sys_desc")) rules += wordsOf(opened->widget);
            const std::map<std::string, double> now = possessions();
            const bool findsLoot = std::ranges::count(server.requests, C_322_BatchPickItemReq, &PracticeServer::Request::id) > 0;
            const std::string surprise = sells(name) && !findsLoot ? unnamed(owned, now, promised) : "";
            EXPECT_EQ(surprise, "") << sight.name() << " does not say before that " << name << "gives or takes this";
            const std::string refusal = plainText(told());
            const bool didNothing = isAlone(sight) && now == owned &&
                                    withoutTimes(wordsOf(Showcase::windowOf(sight))) == withoutTimes(window);
            const bool isSaid = refusal == kGoalIsOpen ? hasOpenGoal(button) : kSaidOtherwise.contains(refusal);
            if (!refusal.empty() && didNothing && !isSaid) refused.push_back({name, refusal, window});
        }
        for (const auto& [button, refusal, window] : refused)
            EXPECT_TRUE(says(window + rules, refusal)) << sight.name() << " does not say before that " << button << "answers: " << refusal;
    }

    std::optional<Showcase> showcase_;
};

INSTANTIATE_TEST_SUITE_P(Events, Promises, testing::ValuesIn(kSystems), [](const auto& system) { return system.param; });

}  // namespace

TEST(PromisesOfAll, AreAskedOfWindowsThatAreThere) {
    NEEDS_ALL_SYSTEMS();
    std::set<std::string> judged, leftOut;
    for (const std::string& subject : Showcase::subjects())
        if (kLeftOut.contains(subject)) leftOut.insert(subject);
        else judged.insert(Showcase::systemOf(subject));
    EXPECT_EQ(leftOut, kLeftOut);
    for (const char* system : kSystems) EXPECT_TRUE(judged.contains(system)) << system;
}

TEST_P(Promises, AreKeptToTheVeteran) {
    NEEDS_ALL_SYSTEMS();
    enterAsVeteran();
    judgeAll();
}

TEST_P(Promises, AreKeptToANewcomer) {
    NEEDS_ALL_SYSTEMS();
    rich = true;
    enterGame({{"vocation", 1}, {"lv", 120}});
    serve();
    server.run(R"([["do", "rise to level", 120], ["set", "attr_gold", 90000], ["set", "attr_money", 9000000]])");
    step(2);
    judgeAll();
}
