// Fashions and titles.
#pragma once
#include "core/value.h"

struct LooksState {
    Value fashionList = Record{}, titleList = Record{};

    void _initFashionList(const Value&) {}
    void _initTitle(const Value&) {}
    void _initFashionJLLv(const Value&) {}
};
