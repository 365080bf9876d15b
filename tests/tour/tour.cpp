#include "tour/tour.h"

#include <map>

#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/TipsManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/places.h"
#include "app/ui/hosts/page_host.h"
#include "app/ui/widgets/Com_item.h"
#include "engine/input.h"
#include "engine/inspect.h"
#include "native/channel_sdk.h"
#include "native/world/ghosts.h"
#include "practice/reach/taps.h"
#include "tour/game.h"
#include "tour/texts.h"

using Reach::spotOn;

namespace {

constexpr int kAlike = 2;                          // of buttons that look the same, so many are tapped
constexpr int kOfList = 6;                         // of a list's buttons that differ only in their titles
constexpr size_t kLongestWay = 3;
constexpr double kAfterTap = 0.7;                  // s
constexpr double kAfterAnswer = 6;                 // s; wheels come to rest and buttons wake meanwhile

size_t nodesBelow(const Node& node) {
    size_t count = 1;
    for (const Node& child : node.children()) count += nodesBelow(child);
    return count;
}

// Crosses that close nothing.
void findDeadCrosses(const Node& node, std::vector<std::string>& found) {
    if (!node.visible()) return;
    if (node.name() == "btn_close" && !node.hasClick()) found.push_back("nothing happens at the cross of " + node.parent().name());
    for (const Node& child : node.children()) findDeadCrosses(child, found);
}

// The numbers that the player reads, "1.5万" among them.
std::set<double> numbersIn(const Node& root) {
    constexpr std::string_view kTenThousand = "万";
    std::set<double> numbers;
    for (const Inspect::Writing& writing : Inspect::writings(root)) {
        const std::string& words = writing.words;
        for (size_t at = 0; (at = words.find_first_of("0123456789", at)) != std::string::npos;) {
            size_t length = 0;
            const double number = std::stod(words.substr(at), &length);
            at += length;
            numbers.insert(words.compare(at, kTenThousand.size(), kTenThousand) == 0 ? number * 10'000 : number);
        }
    }
    return numbers;
}

// Such a list hangs at the window, wherever its drop-down stands.
bool isDropDownList(const Node& node) { return scene::isKind(node, "ListView") && node.fields()["overlay"]; }

}  // namespace

Tour::Tour(On device, Account account) : device_(device), account_(account) {
    if (TourRecord::wanted()) record_.emplace();
}

Tour::~Tour() { LayerManager::onUnknownPanel = {}; }

void Tour::startAnew() {
    if (game_) note(game_->takeErrors());
    LayerManager::onUnknownPanel = {};
    game_.reset();
    game_ = std::make_unique<Game>(device_, account_);
    state_ = State::asked;
    LayerManager::onUnknownPanel = [this](const std::string& name) { unknownPanels.insert(name); };
    if (!record_) return;
    Showcase::settle(kAfterAnswer);                // the HUD's dots and hints come one after the other
    game_->notice = [this](std::string line) { record_->add(std::move(line)); };
}

const std::vector<Sight>& Tour::sightsOn(On device) {
    static std::map<On, std::vector<Sight>> known;
    auto [entry, isNew] = known.try_emplace(device);
    if (!isNew) return entry->second;
    Game game(device, Account::veteran);
    entry->second = game.showcase->survey();
    game.takeErrors();                             // each window's own tour meets them again
    return entry->second;
}

void Tour::judge(const Sight& sight) {
    sight_ = sight;
    doing_ = "on opening";
    known_.clear();
    returns_ = returnsJudged_ = 0;
    ways_.clear();
    Turn turn(sight_.subject);
    if (record_) record_->begin(account_ == Account::atTheLimits ? "limits" : device_ == On::pc ? "pc" : "phone", sight_.name());
    try {
        startAnew();
        judgeOpening();
        for (size_t i = 0; i < ways_.size(); ++i) judgeButton(Way(ways_[i]));
        if (device_ == On::phone && !record_) judgeUpheavals();
    } catch (const std::runtime_error& error) {
        note({error.what()});
    }
    doing_ = "after closing";
    game_->showcase->clear();
    Showcase::settle();
    if (device_ == On::phone) game_->judgeGrowth();
    note(game_->takeErrors());
}

// The PC has a HUD of its own. Its other windows differ from the phone's in their looks alone, so what they do with refused and
// late answers is judged there.
bool Tour::isDeviceOwn() const { return device_ == On::phone || Showcase::systemOf(sight_.subject) == "hud"; }

void Tour::judgeOpening() {
    Showcase& showcase = *game_->showcase;
    if (!LayerManager::isPanelOpened(sight_.window))
        for (const std::string& fault : rawTexts(scene::root().child("UI_LAYER"))) noted_.insert(fault);       // the HUD's own
    showcase.supply(sight_);
    int before = game_->asked;
    reopen();
    bool asks = game_->asked > before;
    read();
    discover({});
    if (record_) return recordChange({}, doing_);
    if (!isDeviceOwn()) return;
    doing_ = "on opening it again while it is open";
    showcase.open(sight_);
    Showcase::settle(kAfterAnswer);
    read();
    judgeLeftovers();
    state_ = State::asked;
    if (!asks) return;
    for (Answer answer : {Answer::refused, Answer::late}) {
        doing_ = "on opening";
        showcase.clear();
        act(answer, [&] {
            showcase.open(sight_);
            if (answer != Answer::late) return;
            game_->repeat([&] {
                LayerManager::close(sight_.window);
                showcase.open(sight_);
            });
        });
    }
}

// What is made once and kept is there by now. The world lives on meanwhile: figures walk about, speak and fall.
void Tour::judgeLeftovers() {
    doing_ = "after closing";
    auto closeAndCount = [this] {
        LayerManager::close(sight_.window);        // also a part of the HUD, which then comes back
        Showcase::settle(0);
        game_->showcase->clear();
        Showcase::settle(kAfterAnswer);
        return std::array{scene::nodeCount() - nodesBelow(NetCC::view()), Scheduler::count(), net().listenerCount()};
    };
    constexpr int kRounds = 3;                     // only what grows in each of them is the window's
    std::array before = closeAndCount();
    std::array<size_t, 3> growth;
    growth.fill(SIZE_MAX);
    for (int round = 0; round < kRounds && std::ranges::max(growth) > 0; ++round) {
        reopen();
        const std::array after = closeAndCount();
        for (size_t i = 0; i < growth.size(); ++i) growth[i] = std::min(growth[i], after[i] > before[i] ? after[i] - before[i] : 0);
        before = after;
    }
    constexpr std::array kLeft{"nodes behind: add each to the widget, or remove() it", "timers behind: use widget.every() or an OwnedTimer",
                               "listeners behind: listen with on()"};
    for (size_t i = 0; i < kLeft.size(); ++i)
        if (growth[i] > 0) note({"each opening leaves " + std::to_string(growth[i]) + " " + kLeft[i]});
    note(game_->takeErrors());
}

// What happens to the whole game while the window is open.
void Tour::judgeUpheavals() {
    constexpr char kCrossServerMap[] = "m90201";
    if (game_->spent || !MAIN_IS_IN_GAME) startAnew();
    const std::pair<const char*, std::function<void()>> upheavals[] = {
        {"on a reconnection", [this] { game_->reconnect(); }},
        {"at midnight", [this] { game_->passMidnight(); }},
        {"on a trip to the cross server", [&] { net().enterMap(kCrossServerMap); }},
    };
    for (const auto& [doing, happen] : upheavals) {
        doing_ = doing;
        if (!Showcase::shown(sight_)) game_->showcase->open(sight_);
        Showcase::settle(0.1);
        happen();
        Showcase::settle();
        read();
    }
}

// The refusal comes first, since it uses nothing up. A button that asks nothing is done with that one tap.
void Tour::judgeButton(const Way& way) {
    if (!isDeviceOwn()) {
        tap(way, Answer::given);
        return;
    }
    if (!tap(way, Answer::refused)) return;
    for (Answer answer : {Answer::given, Answer::late}) {
        if (tap(way, answer) || !game_->spent) continue;
        startAnew();                               // the prize is taken, or the button rests
        tap(way, answer);
    }
}

bool Tour::tap(const Way& way, Answer answer) {
    doing_ = "after a tap on";
    for (const Address& address : way) {
        doing_ += (&address == &way.front() ? " " : ", then ") + address.look;
        if (address.rank > 1) doing_ += " (" + std::to_string(address.rank) + ")";
    }
    Node button = reach(way);
    if (!button && game_->spent) {
        startAnew();
        button = reach(way);
    }
    if (!spotOn(button)) return false;
    Turn turn(way.back().look);
    const int before = game_->asked;
    const double diamonds = net().getDiamond();
    std::set<double> numbers = answer == Answer::given ? numbersIn(Showcase::windowOf(sight_)) : std::set<double>{};
    const Node window = Showcase::windowOf(sight_);
    const Seen seen = see();
    act(answer, [&] {
        if (record_) recordTouch(button, window);
        game_->press(button);
        if (game_->asked == before) Showcase::settle(kAfterTap);
        if (answer == Answer::given || game_->asked == before) read();
        recordBoxes(window);
        if (answer == Answer::given) numbers.merge(numbersIn(scene::root().child("UI_LAYER")));
        game_->agree(window);
        if (answer == Answer::late && game_->asked > before) game_->tapAgain(button, window);
        if (answer == Answer::given && game_->asked > before && !record_) game_->tapTwice();
    });
    recordChange(seen, doing_);
    bool asked = game_->asked > before;
    const bool isWindow = LayerManager::getPanelLv(sight_.window) > 1;  // a part of the HUD was just opened anew, without its dots
    if (answer == Answer::given) judgePrice(diamonds, numbers);
    if (asked && answer == Answer::given && isWindow) {
        game_->judgeDots();
        note(game_->takeErrors());
    }
    if (answer == Answer::given || !asked) discover(way);
    game_->spent = game_->spent || (asked && answer != Answer::refused);
    state_ = asked ? State::asked : State::tapped;
    return asked;
}

// Nobody pays much without having read how much, unless he wants no more questions about missing keys. One shop names its list
// prices, and over them the discount.
void Tour::judgePrice(double held, const std::set<double>& numbers) {
    constexpr double kMuch = 500;                  // diamonds
    const double left = net().getDiamond(), price = held - left;
    if (left <= 0 || price <= kMuch || numbers.contains(price)) return;
    if (sight_.subject == "Panel_xunbao_treasure" || sight_.subject == "Panel_flsxc_lu") return;
    note({"it costs " + numberText(price) + " diamonds, and nothing tells so"});
}

void Tour::act(Answer answer, const std::function<void()>& action) {
    const int before = game_->asked;
    game_->answer = answer;
    action();
    Showcase::settle(0);
    bool asked = game_->asked > before;
    if (asked && answer == Answer::refused) doing_ += ", which the server refuses";
    const int trades = Practice::tradesSoFar();
    const bool returns = asked && answer == Answer::late && leaveBeforeTheAnswer();
    if (answer == Answer::late) game_->answer = Answer::given;
    if (asked) {
        Showcase::settle(kAfterTap);
        game_->answer = Answer::given;
        if (answer == Answer::given) read();
        Showcase::settle(kAfterAnswer);
        if (answer == Answer::given) read();
    }
    game_->answer = Answer::given;
    note(game_->takeErrors());
    if (returns && Practice::tradesSoFar() > trades) judgeWhatItStillSays();
}

// He does not wait for it: he looks at another tab, or closes the window. The first times he is back before the answer.
bool Tour::leaveBeforeTheAnswer() {
    constexpr int kReturns = 6;
    const bool leadsOut = sight_.subject == "Panel_set";       // to the choice of characters
    const bool isAway = net().mCurMapId != game_->home;        // the way back waits for an answer, too
    const bool returns = !leadsOut && !isAway && returnsJudged_ < 2 && ++returns_ <= kReturns;
    doing_ += returns ? ", answered after the window was left and opened again" : ", answered after the window closed (use whileOpen)";
    auto* host = sight_.tabs.empty() ? nullptr : dynamic_cast<PageHost*>(Showcase::shown({{}, sight_.window}));
    const int tab = host ? host->shownTab() : 0;
    if (host && returns && returnsJudged_ == 1) {
        for (int other = 1; other <= host->tabCount() && host->shownTab() == tab; ++other)
            if (other != tab && host->isTabVisible(other)) host->choose(other);
        return true;
    }
    LayerManager::close(sight_.window);
    game_->showcase->clear();
    Showcase::settle(0);
    if (returns) game_->showcase->open(sight_);
    return returns;
}

// A new opening shows another state of these: their sample prepares it anew, rivals play on, or they open on what can rise next.
static bool changesWhenOpened(const std::string& subject) {
    static const std::set<std::string> kSubjects{
        "Panel_lord_next", "Panel_yuansu_open", "Panel_giftbox", "Panel_yaoqianshu", "Panel_skill_upgrade"};
    return kSubjects.contains(subject) || subject.starts_with("Panel_casting_");
}

void Tour::judgeWhatItStillSays() {
    ++returnsJudged_;
    if (!MAIN_IS_IN_GAME || changesWhenOpened(sight_.subject) || !LayerManager::isPanelOpened(sight_.window)) return;
    constexpr double kRest = 10;                   // s; after it no button counts down any more
    game_->showcase->open(sight_);                 // back to its tab
    Showcase::settle(kRest);
    if (!Showcase::shown(sight_)) return;
    const std::multiset<std::string> before = thingsIn(Showcase::windowOf(sight_));
    reopen();
    Showcase::settle(2);                           // long lists fill
    const std::multiset<std::string> now = thingsIn(Showcase::windowOf(sight_));
    std::vector<std::string> old;
    std::ranges::set_difference(before, now, std::back_inserter(old));
    std::erase_if(old, [](const std::string& thing) {      // what moves
        constexpr std::string_view kMoving[]{"/frame ", "/__effect", "/txt_cd "};
        return std::ranges::any_of(kMoving, [&](std::string_view part) { return thing.find(part) != std::string::npos; });
    });
    for (std::string& thing : old) thing = "it goes on showing what was there before: " + thing;
    note(old);
}

// The window stays open from tap to tap as long as nothing is asked and the next button is within reach.
Node Tour::reach(const Way& way) {
    bool away = !MAIN_IS_IN_GAME || MainRole::isDead() || (!game_->home.empty() && net().mCurMapId != game_->home);
    if (away) startAnew();
    TipsManager::close();
    if (Node button = find(way.back()); state_ != State::asked && spotOn(button)) return button;
    if (state_ != State::fresh || !Showcase::shown(sight_)) {
        try {
            reopen();
        } catch (const std::runtime_error&) {
            if (!game_->spent) throw;
            return {};  // what it showed is used up
        }
    }
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        Node step = find(way[i]);
        if (!step) return {};
        state_ = State::tapped;
        game_->press(step);
        Showcase::settle(kAfterTap);
    }
    return find(way.back());
}

void Tour::reopen() {
    LayerManager::close(sight_.window);
    Showcase::settle(0);
    game_->showcase->clear();
    if (record_ && !record_->isEmpty()) record_->end("on closing");
    game_->showcase->show(sight_);
    game_->home = net().mCurMapId;
    state_ = State::fresh;
}

// The buttons of the subject, and of the boxes that it lays over its window. Other pages have tours of their own.
std::vector<Tour::Target> Tour::targets() const {
    Panel* subject = Showcase::shown(sight_);
    if (!subject) return {};
    const Node window = Showcase::windowOf(sight_);
    std::vector<Node> buttons = Inspect::buttons(subject->widget);
    if (window != subject->widget)
        for (const Node& cover : window.children()) {
            const bool covers = cover.touchable() && cover.width() >= View::visible().w && cover.name() != "panel_shade";
            if (covers || isDropDownList(cover)) std::ranges::copy(Inspect::buttons(cover), std::back_inserter(buttons));
        }
    std::map<std::string, int> alike, ofList;
    std::vector<Target> found;
    for (const Node& button : buttons) {
        bool listed = false, foreign = false, isChoice = false;
        for (Node up = button; up && up != subject->widget && up != window; up = up.parent()) {
            auto* page = up.part<std::shared_ptr<Panel>>();
            foreign = foreign || (page && !(*page)->host.empty());
            listed = listed || scene::isKind(up, "ScrollView");
            isChoice = isChoice || isDropDownList(up);
        }
        if (foreign) continue;
        const std::string path = pathOf(button);
        std::string title = scene::isKind(button, "Button") ? button.as<Button>().title() : "";
        std::erase_if(title, [](char c) { return c >= '0' && c <= '9'; });  // it may count down
        std::string look = title.empty() ? path : path + " \"" + title + "\"";
        if (scene::isKind(button, "Com_item") && Com_item(button.id()).isClock()) look += ", locked";
        int rank = ++alike[look];
        if (rank <= kAlike && (!listed || ++ofList[path] <= kOfList)) found.push_back({{look, rank}, button, isChoice});
    }
    return found;
}

Node Tour::find(const Address& address) const {
    for (const Target& target : targets())
        if (target.address == address) return target.node;
    return {};
}

void Tour::discover(const Way& way) {
    if (way.size() >= kLongestWay) return;
    for (const Target& target : targets()) {
        Address known = target.address;
        if (target.isChoice && !way.empty()) known.look += " of " + way.back().look;  // the lists of all drop-downs look the same
        if (!known_.insert(known).second) continue;
        ways_.push_back(way);
        ways_.back().push_back(target.address);
    }
}

void Tour::read() {
    const Node window = Showcase::windowOf(sight_);
    note(misplacedTexts(window));
    for (const Node& surface : game_->showcase->surfaces())
        if (surface != window) note(misplacedTexts(surface));
    note(rawTexts(scene::root().child("UI_LAYER")));
    std::vector<std::string> crosses;
    findDeadCrosses(window, crosses);
    note(crosses);
    note(game_->takeErrors());
}

void Tour::note(const std::vector<std::string>& found) {
    for (const std::string& fault : found)
        if (noted_.insert(fault).second) faults.push_back(sight_.name() + ", " + doing_ + ":\n    " + fault);
}

// For the record -------------------------------------------------------------------------------------------------

Tour::Seen Tour::see() const {
    if (!record_) return {};
    Seen seen{thingsIn(Showcase::windowOf(sight_)), {}};
    std::ranges::set_difference(redDotsIn(scene::root().child("UI_LAYER")), seen.window, std::inserter(seen.beyond, seen.beyond.end()));
    for (const auto& [hint, row] : GuideManager::getStrongList().fields()) seen.beyond.insert("hint " + std::string(hint.text()));
    return seen;
}

// Some tips show only while the finger is down.
void Tour::recordTouch(const Node& button, const Node& window) {
    const std::optional<Vec2> spot = spotOn(button);
    if (!spot) return;
    Input::touch(Touch::Began, *spot);
    Showcase::settle(0);
    recordBoxes(window);
    Input::touch(Touch::Cancelled, *spot);
    Showcase::settle(0);
}

// Questions, tips and windows that lie over it.
void Tour::recordBoxes(const Node& window) {
    if (!record_) return;
    for (const Node& surface : game_->showcase->surfaces()) {
        if (surface == window || std::ranges::count(boxes_, surface)) continue;
        boxes_.push_back(surface);
        record_->add("opens " + surface.name());
        for (const std::string& thing : thingsIn(surface)) record_->add("  " + thing);
    }
}

void Tour::recordChange(const Seen& before, const std::string& title) {
    if (!record_) return;
    recordBoxes(Showcase::windowOf(sight_));
    boxes_.clear();
    const Seen now = see();
    if (now.window.empty()) record_->add("the window is closed");
    else record_->addChange(before.window, now.window);
    record_->addChange(before.beyond, now.beyond);
    for (const ChannelSdk::Call& call : std::exchange(ChannelSdk::calls(), {}))
        if (call.func == "pay") record_->add("wants to be paid " + (call.argument.isText() ? call.argument.str() : toJson(call.argument)));
    record_->end(title);
}
