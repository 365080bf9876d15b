/*
 * Copies the bytes and their reading position into shared storage, so the four functions read on
 * together and leave the original's position alone.
 */
#include "native/bytes.h"

#include <memory>

Value ByteArray::toValue() const {
    auto bytes = std::make_shared<ByteArray>(*this);
    return Record{{"readInt", [bytes] { return bytes->readInt(); }},
                  {"readShort", [bytes] { return bytes->readShort(); }},
                  {"readString", [bytes] { return bytes->readString(); }},
                  {"readStringByLen", [bytes](const Value& count) { return bytes->readStringByLen(count.i()); }}};
}
