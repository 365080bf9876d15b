// A number as rolling digits, like a counter. It fills its node.
#pragma once
#include "engine/node.h"

struct WheelNumOptions { int len = 6; };           // digits

class WheelNumControl {
public:
    WheelNumControl() = default;
    explicit WheelNumControl(Node panel, WheelNumOptions options = {});
    void initNum(const Value& number) const;       // at once
    void targetNum(const Value& number) const;     // rolls there

private:
    void show(const Value& number, bool roll) const;
    Node panel_;
    int digits_ = 0;
};
