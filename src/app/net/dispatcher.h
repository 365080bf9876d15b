// Events by name. An event is a record: its "name" and whatever its sender filled in.
#pragma once
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/node.h"

class Dispatcher {
public:
    using Listener = std::function<void(const Value& event)>;

    // The name is a Notify name, or the id of a server message that has no handler of its own.
    int addEventListener(Key name, Listener listener);
    void removeEventListener(int handle);          // also during a dispatch: it is then not called any more
    void removeAllEventListeners();
    size_t listenerCount() const;
    void dispatchEvent(Key name, Value event = {}); // adds "name" to the event; all listeners have run on return

private:
    struct Entry { int handle; Listener call; bool gone = false; };
    std::unordered_map<uint64_t, std::vector<std::shared_ptr<Entry>>> listeners_;
    int lastHandle_ = 0;
};

// Listeners that go together: with their owner's node, or when the holder is emptied.
class EventProxy {
public:
    EventProxy() = default;
    explicit EventProxy(Node owner);               // ends with the owner
    EventProxy& addEventListener(Key name, Dispatcher::Listener listener);
    void removeAllEventListeners();

private:
    std::shared_ptr<std::vector<int>> handles_ = std::make_shared<std::vector<int>>();
};
