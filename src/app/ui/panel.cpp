#include "app/ui/panel.h"

#include <unordered_map>
#include <utility>

#include "app/manager/layers/LayerManager.h"
#include "app/net/once.h"
#include "core/clock.h"
#include "core/report.h"
#include "engine/view.h"

Panel::Panel() : alive_(std::make_shared<const bool>(true)) {}
Panel::~Panel() = default;

void Panel::on(Key event, Dispatcher::Listener listener) {
    if (!widget) return reportError("panel " + name + " listens before its widget is there");
    if (listening_ != widget) {
        events_ = EventProxy(widget);
        listening_ = widget;
    }
    events_.addEventListener(event, std::move(listener));
}

void Panel::on(Key event, std::function<void()> listener) {
    on(event, [listener = std::move(listener)](const Value&) { listener(); });
}

void Panel::onWhileShown(Key event, Dispatcher::Listener listener) {
    on(event, [this, listener = std::move(listener)](const Value& fields) {
        if (!isLeft_) listener(fields);
    });
}

void Panel::onWhileShown(Key event, std::function<void()> listener) {
    onWhileShown(event, [listener = std::move(listener)](const Value&) { listener(); });
}

// What it did just now may have closed it and opened its next self.
void Panel::close() const {
    if (host.empty()) {
        if (LayerManager::getPanelByName(name) == this) LayerManager::close(name);
    } else if (Panel* window = LayerManager::getPanelByName(host); window && widget) {
        window->close();
    }
}

// Asking ---------------------------------------------------------------------------------------------------------

// A server need not answer every request: what many of them do is told only by the changed attributes and items. An answer is
// due where the list of messages has one, or where the panel has a step for it.
static bool isAnswerDue(int id, const AskSteps& steps) {
    return steps.store || steps.draw || steps.refused || steps.holds || !MsgProtocol::respName(id).empty();
}

bool Panel::isAsking() const {
    if (!underWay_ || underWay_->connectionsEnded != net().connectionsEnded) return false;
    return underWay_->answered || Clock::now() < underWay_->freeAt;
}

bool Panel::ask(int id, const Value& body, AskSteps steps) {
    if (isAsking()) return false;
    endAsking();
    const int number = ++askCount_;
    if (number == 1) {
        onWhileShown(S_48_NULL, [this] {           // back on a new line
            const bool waited = underWay_ && underWay_->answerDue && !underWay_->answered;
            if (waited && underWay_->connectionsEnded != net().connectionsEnded) closeOutdated();
        });
    }
    const bool answerDue = isAnswerDue(id, steps), holds = steps.holds;
    hasDrawn_ = hasDrawn_ || holds;
    auto self = shared_from_this();
    auto take = [self, number, steps = std::move(steps), sent = body.copy(), sight = sightNow()](const ServerAnswer& answer) {
        self->takeAnswer(answer, steps, sent, sight, number);
    };
    underWay_ = UnderWay{number, net().connectionsEnded, Clock::now() + longestWait(answerDue), answerDue, holds};
    if (!takeOver(id, body, take)) sendOnce(id, body, take, answerDue);
    return true;
}

void Panel::takeAnswer(const ServerAnswer& answer, const AskSteps& steps, const Value& sent, const Value& sight, int number) {
    auto isAwaited = [&] { return underWay_ && underWay_->number == number; };
    const bool granted = answer.result == 0;
    const bool isBehind = isLeft_ || !widget || sight[1] != hostTab.id;        // and not only shows another of its things
    if (isAwaited() && granted && steps.holds) underWay_->answered = true;
    else if (isAwaited()) underWay_.reset();

    if (!steps.store) net().passOn(answer);
    else if (granted) guarded(name + ".store", [&] { steps.store(answer.body, sent); });

    const bool shows = stillShows(sight);
    if (!granted) {
        if (shows) steps.refused(answer.result);
    } else if (shows && (!steps.holds || isAwaited())) steps.draw(answer.body, sent);
    else if (steps.holds) {                        // no animation will end it
        if (isAwaited()) underWay_.reset();
        net().checkChouJiangTips();
    }
    // It was stored all the same. Without such steps whatever shows the same has heard it as news.
    if (!granted || !isBehind || (!steps.store && !steps.draw)) return;
    if (widget) isOutdated_ = isOutdated_ || !drawsHidden_;
    else if (Panel* next = LayerManager::getPanelByName(name); next && next->stillShows(sight)) next->closeOutdated();
}

// Its buttons would do something else than they say. One that the player can't close hears of it in other ways.
void Panel::closeOutdated() const {
    if (!host.empty() || var["btn_close"]) close();
}

void Panel::endAsking() {
    auto ended = std::exchange(underWay_, std::nullopt);
    if (ended && ended->holds) net().checkChouJiangTips();
}

void Panel::markShown() {
    isLeft_ = false;
    endAsking();
}

void Panel::markLeft(bool byDispose) {
    const bool leavesNow = !std::exchange(isLeft_, true);
    underWay_.reset();
    if (leavesNow && hasDrawn_ && !byDispose) net().checkChouJiangTips();      // a prize may come only after its draw was shown
}

// What a hidden page still has of yesterday would be for sale when its tab is chosen again, until the answer comes.
void Panel::followDays() {
    on(EVENT_DAY_UPDATE, [this] {
        if (isLeft_) isOutdated_ = true;
        else onOpen({});
    });
}

Vec2 PanelAlign::position() const {
    Vec2 corner = View::origin();
    Size size = View::visible();
    return Vec2{corner.x + size.w * screen.x, corner.y + size.h * screen.y} + offset;
}

namespace Panels {

namespace {

struct Written {
    Maker maker;
    PanelDef def;
    std::string file;
};

struct Registry {
    std::unordered_map<std::string, Written> modules;
    std::vector<PanelRow> rows;
    std::vector<std::function<void(PanelRow&)>> edits;
    std::vector<std::function<void()>> resets;
};

Registry& registry() {                             // filled before main(), in any order
    static Registry r;
    return r;
}

}  // namespace

Module::Module(const char* name, Maker maker, PanelDef def, const char* file) {
    registry().modules.try_emplace(name, maker, std::move(def), file);
}
Row::Row(const char* name, const char* module, PanelDef def) { registry().rows.push_back({name, module, std::move(def)}); }
Reset::Reset(std::function<void()> reset) { registry().resets.push_back(std::move(reset)); }

std::shared_ptr<Panel> create(const std::string& module) {
    auto found = registry().modules.find(module);
    return found == registry().modules.end() ? nullptr : found->second.maker();
}

Panel* embed(const std::string& module, Node place, const Value& args, const std::string& host, const HostTab& tab) {
    std::shared_ptr<Panel> page = create(module);
    if (!page) return nullptr;
    page->name = module;
    page->host = host;
    page->hostTab = tab;
    page->var.set("name", module);
    page->widget = guarded(module + ".init", [&] { return page->init(args); });
    if (!page->widget) return nullptr;
    if (registry().modules.at(module).def.daily) page->followDays();
    page->widget.attach<std::shared_ptr<Panel>>(page);
    page->widget.onRemoved([kept = std::weak_ptr(page)] {
        if (auto gone = kept.lock()) gone->markLeft(false);
    });
    place.add(page->widget, 0, module).setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2);
    return page.get();
}

bool known(const std::string& module) { return registry().modules.contains(module); }

std::vector<PanelRow> rows() {
    std::vector<PanelRow> built;
    built.reserve(registry().rows.size());
    for (const PanelRow& row : registry().rows)
        if (known(row.module)) built.push_back(row);
    return built;
}

std::string systemOf(const std::string& module) {
    constexpr std::string_view kFolder = "panels/";
    auto found = registry().modules.find(module);
    if (found == registry().modules.end()) return "";
    const std::string& file = found->second.file;
    size_t at = file.rfind(kFolder);
    if (at == std::string::npos) return "";
    at += kFolder.size();
    return file.substr(at, file.find('/', at) - at);
}

std::vector<PanelRow> modules() {
    std::vector<PanelRow> built;
    for (const auto& [name, written] : registry().modules) built.push_back({name, name, written.def});
    return built;
}

void change(std::function<void(PanelRow&)> edit) { registry().edits.push_back(std::move(edit)); }

std::vector<PanelRow> build() {
    std::vector<PanelRow> built = rows();
    for (PanelRow& row : built)
        for (const auto& edit : registry().edits) edit(row);
    return built;
}

void forgetModules() {
    for (const auto& reset : registry().resets) reset();
}

}  // namespace Panels
