// The rows of a skill's tip, one below the other, and the box that fits them.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

class TipRows {
public:
    static constexpr char kCaption[] = "#ffde78", kBody[] = "#e6d4bd";

    TipRows() = default;
    explicit TipRows(Node tip);                    // the header "item_info" is its first row

    Node header() const { return rows_.front(); }
    // A label, and its text beside it
    void addLabelled(const std::string& label, const std::string& text, const char* labelColor = kCaption, const char* textColor = kBody);
    void addText(const std::string& text);
    void addSection(const std::string& heading, const std::string& text);      // behind a divider
    void insertLine();
    void alignCenter() const;

private:
    Node addRow(float height);

    Node tip_, layer_;
    std::vector<Node> rows_;
};
