#include "app/ui/panel.h"

#include <unordered_map>

#include "app/manager/LayerManager.h"
#include "core/report.h"
#include "engine/view.h"

void Panel::on(Key event, Dispatcher::Listener listener) {
    if (!widget) return reportError("panel " + name + " listens before its widget is there");
    if (listening_ != widget) events_ = EventProxy(widget), listening_ = widget;
    events_.addEventListener(event, std::move(listener));
}

// What it did just now may have closed it and opened its next self.
void Panel::close() const {
    if (!host.empty()) LayerManager::close(host);
    else if (LayerManager::getPanelByName(name) == this) LayerManager::close(name);
}

Vec2 PanelAlign::position() const {
    Vec2 corner = View::origin();
    Size size = View::visible();
    return Vec2{corner.x + size.w * screen.x, corner.y + size.h * screen.y} + offset;
}

namespace Panels {

namespace {

struct Registry {
    std::unordered_map<std::string, Maker> makers;
    std::vector<PanelRow> rows, modules;
    std::vector<std::function<void(PanelRow&)>> edits;
    std::vector<std::function<void()>> resets;
};

Registry& registry() {                             // filled before main(), in any order
    static Registry r;
    return r;
}

}  // namespace

Module::Module(const char* name, Maker maker, PanelDef samples) {
    if (registry().makers.emplace(name, std::move(maker)).second) registry().modules.push_back({name, name, std::move(samples)});
}
Row::Row(const char* name, const char* module, PanelDef def) { registry().rows.push_back({name, module, std::move(def)}); }
Reset::Reset(std::function<void()> reset) { registry().resets.push_back(std::move(reset)); }

std::shared_ptr<Panel> create(const std::string& module) {
    auto found = registry().makers.find(module);
    return found == registry().makers.end() ? nullptr : found->second();
}

Panel* embed(const std::string& module, Node place, const Value& args, const std::string& host) {
    std::shared_ptr<Panel> page = create(module);
    if (!page) return nullptr;
    page->name = module, page->host = host;
    page->var.set("name", module);
    page->widget = guarded(module + ".init", [&] { return page->init(args); });
    if (!page->widget) return nullptr;
    page->widget.attach<std::shared_ptr<Panel>>(page);
    place.add(page->widget, 0, module).setAnchor({0.5f, 0.5f}).setPosition(place.width() / 2, place.height() / 2);
    return page.get();
}

bool known(const std::string& module) { return registry().makers.contains(module); }

std::vector<PanelRow> rows() {
    std::vector<PanelRow> built = registry().rows;
    std::erase_if(built, [](const PanelRow& row) { return !known(row.module); });
    return built;
}

std::vector<PanelRow> modules() { return registry().modules; }

void change(std::function<void(PanelRow&)> edit) { registry().edits.push_back(std::move(edit)); }

std::vector<PanelRow> build() {
    std::vector<PanelRow> built = rows();
    for (PanelRow& row : built)
        for (const auto& edit : registry().edits) edit(row);
    return built;
}

void forgetModules() { for (const auto& reset : registry().resets) reset(); }

}  // namespace Panels
