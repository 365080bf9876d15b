// What the pages of the five blessings share.
#pragma once
#include "app/panels/operator/operator_page.h"

inline OperatorOptions blessingPage(const char* layout, const char* title, int helpPart, const char* slogan = "") {
    return {.layout = layout,
            .title = title,
            .belongs = Belongs::ById,
            .header = Header::CountDown,
            .hasHelp = true,
            .helpPart = helpPart,
            .slogan = slogan};
}

// "三"; beyond the words that there are, in digits.
inline std::string numeralOf(int number) {
    const Value word = ActiveLangConst["txt_num"][number];
    return word ? word.str() : std::to_string(number);
}
