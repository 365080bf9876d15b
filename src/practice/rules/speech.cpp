#include "practice/rules/speech.h"

#include <algorithm>
#include <iterator>

#include "app/MsgProtocol.h"
#include "app/net/once.h"

namespace Practice {

// These tell by leaving something out that it stays as it is, or that an item goes. docs/operator.md names them.
static constexpr int kZerosCount[]{
    S_308_ItemChangeResp,          S_853_ShowfamilyinfoResp, S_905_FamilyInfoChangeResp,
    S_1037_KingCityCMMsgPanelResp, S_1062_LakeInfResp,       S_1185_BeautyBuilder,
    S_1194_CloakBuilder,           S_2076_Int2StrMsg,        S_3011_Int2Str2Msg,
};

static Value withoutZeros(const Value& value) {
    if (value.isList()) {
        List items;
        for (const Value& item : value.items()) items.push(withoutZeros(item));
        return items;
    }
    if (!value.isRecord()) return value;
    Record fields;
    for (const auto& [key, field] : value.fields())
        if (field != 0 && field != false && field != "") fields.set(key, withoutZeros(field));
    return fields;
}

void makeTerse(MsgFrame& frame, const MessageCodec& codec) {
    // Who sent it for a reply by its number gets that.
    if (frame.uuid != 0 && awaitedNumber(frame.id) == frame.uuid) frame.uuid = 0;
    if (frame.payload.empty() || frame.result < 0 || std::ranges::count(kZerosCount, frame.id) > 0) return;
    const std::string_view type = MsgProtocol::msgResp(frame.id);
    const Value told = codec.decode(type, frame.payload);
    frame.payload = codec.encode(type, withoutZeros(told));
    for (const auto& [key, field] : told.fields())             // of a record of zeros one is written, else it would be no body
        if (frame.payload.empty()) frame.payload = codec.encode(type, Record{{key, field}});
}

}  // namespace Practice
