/*
 * Keeps one permanent copy of each field name in an open hash table, searched by the key's hash.
 * The table is never freed, and growing moves the slots but not the texts, so a pointer once given
 * out stays good.
 */
#include "core/names.h"

#include <memory>
#include <vector>

namespace {

struct Name { uint64_t hash = 0; const char* text = nullptr; };

struct Names {
    // The size must stay a power of two, as slotOf uses size minus 1 as a mask.
    std::vector<Name> slots{1024};
    size_t count = 0;
    std::vector<std::unique_ptr<char[]>> texts;

    Name& slotOf(uint64_t hash) {
        size_t mask = slots.size() - 1;
        size_t at = (hash * 0x9e3779b97f4a7c15u >> 32) & mask;
        while (slots[at].text && slots[at].hash != hash) at = (at + 1) & mask;
        return slots[at];
    }
    void grow() {
        std::vector<Name> old(slots.size() * 2);
        old.swap(slots);
        for (const Name& name : old)
            if (name.text) slotOf(name.hash) = name;
    }
};

}  // namespace

const char* lastingName(const Key& key) {
    if (key.lasting()) return key.text().data();
    static Names& names = *new Names;              // records may outlive every static object
    Name& slot = names.slotOf(key.hash());
    if (slot.text) return slot.text;
    std::string_view text = key.text();
    auto copy = std::make_unique<char[]>(text.size() + 1);
    std::memcpy(copy.get(), text.data(), text.size());
    slot = {key.hash(), copy.get()};
    names.texts.push_back(std::move(copy));
    const char* result = slot.text;
    // Keeping at least half of the slots free lets a search end at an empty one. Growing makes
    // "slot" dangle, hence the pointer taken before.
    if (++names.count * 2 > names.slots.size()) names.grow();
    return result;
}
