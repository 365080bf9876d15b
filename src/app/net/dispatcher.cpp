/*
 * Calls listeners by event name and lets them be added or removed while an event is being told.
 * Each listener gets a rising handle and stands in the list of its name. A dispatch works on a
 * copy of that list, and the "gone" mark in the shared entry keeps removed listeners from being
 * called. EventProxy collects handles so that they can be removed together.
 */
#include "app/net/dispatcher.h"

#include <algorithm>

#include "app/net/NetClient.h"
#include "core/report.h"

namespace {

// A number is hashed as its text, so that 155 and "155" are one name.
uint64_t nameHash(const Key& name) { return name.isNumber() ? hashText(numberText(name.number())) : name.hash(); }

}  // namespace

int Dispatcher::addEventListener(Key name, Listener listener) {
    listeners_[nameHash(name)].push_back(std::make_shared<Entry>(Entry{++lastHandle_, std::move(listener)}));
    return lastHandle_;
}

void Dispatcher::removeEventListener(int handle) {
    for (auto& [name, entries] : listeners_) {
        if (entries.empty() || entries.back()->handle < handle) continue;      // they stand in the order of their handles
        // The last handle of this list is not smaller than the one sought, so the search always
        // lands on an entry.
        auto entry = std::ranges::lower_bound(entries, handle, {}, &Entry::handle);
        if ((*entry)->handle != handle) continue;
        (*entry)->gone = true;
        entries.erase(entry);
        return;
    }
}

void Dispatcher::removeAllEventListeners() {
    for (auto& [name, entries] : listeners_)
        for (auto& entry : entries) entry->gone = true;
    listeners_.clear();
}

size_t Dispatcher::listenerCount() const {
    size_t count = 0;
    for (const auto& [name, entries] : listeners_) count += entries.size();
    return count;
}

void Dispatcher::dispatchEvent(Key name, Value event) {
    auto found = listeners_.find(nameHash(name));
    if (found == listeners_.end()) return;
    if (!event.isRecord()) event = Record{};
    event.set("name", name.isNumber() ? Value(numberText(name.number())) : Value(name.text()));
    const std::string turn = event["name"].str();
    auto entries = found->second;                  // listeners may come and go meanwhile
    for (const auto& entry : entries)
        if (!entry->gone) guarded(turn, [&] { entry->call(event); });
}

EventProxy::EventProxy(Node owner) {
    // The list of handles is captured rather than the holder, so this works even when the holder
    // is gone before the owner.
    owner.onRemoved([handles = handles_] {
        for (int handle : *handles) net().removeEventListener(handle);
        handles->clear();
    });
}

EventProxy& EventProxy::addEventListener(Key name, Dispatcher::Listener listener) {
    handles_->push_back(net().addEventListener(name, std::move(listener)));
    return *this;
}

void EventProxy::removeAllEventListeners() {
    for (int handle : *handles_) net().removeEventListener(handle);
    handles_->clear();
}
