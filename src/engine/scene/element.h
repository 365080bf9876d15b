// An element of a layout file as its widget reads it. What nobody reads is reported, so that a misspelt attribute shows.
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/flow.h"

struct LayoutFile {
    std::string path, text;
    pugi::xml_document document;
    std::map<std::string, pugi::xml_node, std::less<>> templates;
    std::string where(std::ptrdiff_t offset) const;            // "uilayout/UI_x.xml:12"
    std::string where(const pugi::xml_node& node) const { return where(node.offset_debug()); }
};

class Element {
public:
    // "use" is the element that a template stands for: its attributes go to the template's first element ("outermost")
    // and wherever the template names them with a "$".
    Element(const LayoutFile& file, pugi::xml_node node, const Element* use = nullptr, bool outermost = false);

    std::string_view kind() const { return node_.name(); }
    std::string where() const { return file_.where(node_); }
    pugi::xml_node xml() const { return node_; }
    const LayoutFile& file() const { return file_; }
    const Element* use() const { return use_; }
    bool outermost() const { return outermost_; }

    std::optional<std::string> find(std::string_view name) const;          // nothing when it is not given
    bool has(std::string_view name) const { return find(name).has_value(); }
    std::string text(std::string_view name, std::string_view fallback = "") const { return find(name).value_or(std::string(fallback)); }
    float number(std::string_view name, float fallback = 0) const;
    std::vector<float> numbers(std::string_view name) const;
    bool flag(std::string_view name, bool fallback = false) const;
    Color color(std::string_view name, Color fallback) const;
    flow::Length length(std::string_view name) const;
    void wrong(std::string_view name, std::string_view value) const;       // reports a value that can't be read
    void reportUnread() const;

private:
    struct Attribute {
        std::string_view name, value;
        bool read = false;
    };
    Attribute* own(std::string_view name) const;
    bool names(std::string_view name) const;       // it, or a use whose attributes come to it
    std::string filled(std::string_view value) const;          // with what stands for "$x"
    const LayoutFile& file_;
    pugi::xml_node node_;
    const Element* use_;
    bool outermost_;
    mutable std::vector<Attribute> attributes_;
};

// Makes the widget of an element, without its children. False when there is no such widget.
bool makeWidget(const Element& element, flow::Part& part);
// What the widget does once its children are there and placed.
void finishWidget(const Element& element, flow::Part& part);
