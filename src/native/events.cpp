/*
 * Keeps one listener per event hash in a process-wide table and calls it on a raise; an event
 * without a listener is dropped in silence.
 */
#include "native/events.h"

#include <unordered_map>

#include "core/report.h"

namespace {
std::unordered_map<uint64_t, NativeEvents::Listener> listeners;
}

// Swapping hides the game's listeners here; the destructor swaps them back and takes away whatever
// was bound in between.
NativeEvents::Apart::Apart() { game_.swap(listeners); }
NativeEvents::Apart::~Apart() { game_.swap(listeners); }

void NativeEvents::bindListener(Key event, Listener listener) { listeners[event.hash()] = std::move(listener); }

void NativeEvents::raiseWith(Key event, Arguments& arguments) {
    auto found = listeners.find(event.hash());
    if (found == listeners.end() || !found->second) return;
    Listener listener = found->second;             // it may bind another in its place
    guarded("native event", [&] { listener(arguments); });
}
