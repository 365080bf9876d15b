/*
 * Loads a table of texts from its JSON file at the first lookup, turns attribute names used as
 * keys inside an entry into numbers, and answers later lookups from memory.
 */
#include "app/const/LangConst.h"

#include "app/const/attributes.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"

constinit TextTable LangConst{"LangConst"}, ActiveLangConst{"ActiveLangConst"};

// A record whose keys are attributes or numbers in the file becomes one with number keys.
static Value withNumberKeys(const Value& table) {
    if (!table.isRecord()) return table;
    Value result = Value::record();
    for (const auto& [key, text] : table.fields()) {
        int attribute = Const::attributeIndex(key.text());
        // The text "12" becomes the number 12; a key that is neither attribute nor number gives -1
        // and stays as it is.
        double number = attribute >= 0 ? attribute : numberOf(key.text(), -1);
        result.set(number >= 0 ? Key(number) : key, text);
    }
    return result;
}

void TextTable::load() {
    std::string name = std::string("src/app/data/") + file_ + ".json";
    std::string error = "the file is missing";
    std::optional<std::string> json = Files::read(name);
    Value texts = json ? parseJson(*json, &error) : Value();
    if (!texts) reportError(name + ": " + error);
    delete texts_;
    // Set even after a failed read, so the error is reported once and later lookups do not try the
    // file again.
    texts_ = new Value(Value::record());
    for (const auto& [key, text] : texts.fields()) texts_->set(key, withNumberKeys(text));
}

Value TextTable::operator[](Key key) {
    if (!texts_) load();
    Value text = (*texts_)[key];
    if (text.isNothing() && key.lasting()) reportError(std::string(file_) + " has no text " + std::string(key.text()));
    return text;
}
