// Bytes with a reading position, as frames carry them. The most significant byte of a number comes first.
#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/value.h"

class ByteArray {
public:
    explicit ByteArray(std::string bytes = {}) : bytes_(std::move(bytes)) {}

    // Reading never goes past the end: a number that is cut off reads as 0, a text as what is left of it.
    int readInt() { return static_cast<int32_t>(readNumber(4)); }
    int readShort() { return static_cast<int16_t>(readNumber(2)); }
    std::string readStringByLen(int count) {
        std::string text = bytes_.substr(at_, static_cast<size_t>(std::max(count, 0)));
        at_ += text.size();
        return text;
    }
    std::string readString() { return readStringByLen(readShort()); }   // its length, then its bytes
    int left() const { return static_cast<int>(bytes_.size() - at_); }

    void writeInt(int number) { writeNumber(static_cast<uint32_t>(number), 4); }
    void writeShort(int number) { writeNumber(static_cast<uint32_t>(number), 2); }
    void writeStringByLen(std::string_view bytes, size_t count) { bytes_ += bytes.substr(0, count); }
    void writeString(std::string_view text) {
        text = text.substr(0, INT16_MAX);
        writeShort(static_cast<int>(text.size()));
        bytes_ += text;
    }

    const std::string& bytes() const { return bytes_; }
    std::string take() {                           // all of it, and starts anew
        at_ = 0;
        return std::exchange(bytes_, {});
    }

    // For receivers of raw payloads: a record of the four reading functions, which share one position.
    Value toValue() const;

private:
    uint32_t readNumber(size_t size) {
        if (bytes_.size() - at_ < size) {
            at_ = bytes_.size();
            return 0;
        }
        uint32_t number = 0;
        for (size_t i = 0; i < size; ++i) number = number << 8 | static_cast<uint8_t>(bytes_[at_++]);
        return number;
    }
    void writeNumber(uint32_t number, size_t size) {
        while (size--) bytes_ += static_cast<char>(number >> 8 * size);
    }

    std::string bytes_;
    size_t at_ = 0;
};
