// The fixed texts of the screens by key: LangConst for all, ActiveLangConst for the event panels.
//
//     label.setString(LangConst("btn_task1"));
//     label.setString(LangConst("storege_bag_num", used, size));         // fills the %s and %d of the text
//     std::string name = LangConst["equipTitle"][place].str();           // a list or a table of texts
//
// They are files, src/app/data/LangConst.json and ActiveLangConst.json. Tables read by an attribute have the name of the
// attribute in the file and its number here.
#pragma once
#include <string>

#include "core/format.h"
#include "core/value.h"

class TextTable {
public:
    constexpr explicit TextTable(const char* file) : file_(file) {}

    Value operator[](Key key);                     // a key written in the code that has no text is reported
    template <class... Values>
    std::string operator()(Key key, const Values&... values) {
        Value text = (*this)[key];
        if constexpr (sizeof...(values) == 0) return text.str();
        else return formatText(text.str(), {Value(values)...});
    }

    void load();                                   // afresh; otherwise the first read loads

private:
    const char* file_;
    Value* texts_ = nullptr;
};

extern TextTable LangConst, ActiveLangConst;
