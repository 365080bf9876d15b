// An item as most requests name it: its container, its slot and its unique id.
#pragma once
#include "app/const/ItemConst.h"
#include "core/value.h"

inline Record itemPlace(const Value& item) {
    return {{"intValue", item["currentIndexX"]}, {"intValue2", item["currentIndexY"]}, {"strValue", item["realId"]}};
}

// With one more field, such as the container that it goes to.
inline Record itemPlace(const Value& item, Key field, const Value& value) {
    Record request = itemPlace(item);
    request.set(field, value);
    return request;
}

// All of a stack in the bag, for using it up.
inline Record wholeStack(const Value& item) {
    return {{"intValue", ItemConst::packgeIndex},
            {"intValue2", item["currentIndexY"]},
            {"intValue3", item["count"]},
            {"strValue", item["realId"]}};
}
