// Fashions and titles that the character owns. Expiry times are server ms, -1 for ever.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

struct LooksState {
    Value fashionList = Record{};                  // id -> {id, validTime, jlLv = its refinement}
    Value titleList = Record{};                    // id -> {id, status = 1 while worn, invaildTime, jlLv}

    void _initFashionList(const Value& fashions) const;        // of the login records, in this order
    void _initTitle(const Value& titles) const;
    void _initFashionJLLv(const Value& levels) const;

    void setFashionJLLv(const Value& id, const Value& level) const;    // of a fashion, else of a title
    void updateTitle(const Value& entityId, std::string_view title) const;     // over anybody's head
    std::string getHeroTitle(const Value& titles) const;       // a pet shows all of its titles
};
