/*
 * Hands out the attributes of one layout element as text, numbers, flags, colours and lengths. The
 * typed readers all go through find(), which marks the attribute as read and chooses between the
 * element's own value and one given where a template is used. That lookup climbs through use_, so
 * templates within templates work too. reportUnread() belongs after the last reader, since it
 * names whatever find() was not asked for.
 */
#include "engine/scene/element.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "core/report.h"
#include "engine/skin.h"

std::string LayoutFile::where(std::ptrdiff_t offset) const {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return path + ":" + std::to_string(std::count(text.begin(), end, '\n') + 1);
}

Element::Element(const LayoutFile& file, pugi::xml_node node, const Element* use, bool outermost)
    : file_(file), node_(node), use_(use), outermost_(outermost) {
    attributes_.reserve(static_cast<size_t>(std::distance(node.attributes_begin(), node.attributes_end())));
    for (pugi::xml_attribute attribute : node.attributes()) attributes_.push_back({attribute.name(), attribute.value()});
}

// Whether the template passes this attribute on by itself, as "$name".
static bool passesOn(const pugi::xml_node& node, std::string_view name) {
    for (pugi::xml_attribute attribute : node.attributes()) {
        std::string_view value = attribute.value();
        for (size_t at = value.find('$'); at != std::string_view::npos; at = value.find('$', at + 1)) {
            size_t end = at + 1 + name.size();
            // The name must end where the match ends: for "w", "$w" and "$w.png" count, but
            // "$wide" does not.
            if (value.substr(at + 1, name.size()) == name && (end >= value.size() || !std::isalnum(static_cast<unsigned char>(value[end]))))
                return true;
        }
    }
    for (const pugi::xml_node& child : node.children())
        if (passesOn(child, name)) return true;
    return false;
}

Element::Attribute* Element::own(std::string_view name) const {
    for (Attribute& attribute : attributes_)
        if (attribute.name.size() == name.size() && attribute.name[0] == name[0] && attribute.name == name) return &attribute;
    return nullptr;
}

bool Element::names(std::string_view name) const { return own(name) || (outermost_ && use_->names(name)); }

std::optional<std::string> Element::find(std::string_view name) const {
    Attribute* attribute = own(name);
    if (attribute) attribute->read = true;
    // If the template places "$name" somewhere itself, the value goes there and the outermost
    // element keeps its own. names() only looks and marks nothing as read.
    if (outermost_ && use_->names(name) && !passesOn(node_, name))
        if (auto given = use_->find(name)) return given;  // the template's own value gives way
    if (!attribute) return {};
    std::string_view value = attribute->value;
    if (!use_ || value.find('$') == std::string_view::npos) return std::string(value);
    // A value that is only "$x" counts as not given when the use has no x.
    if (value[0] == '$' && std::all_of(value.begin() + 1, value.end(), [](unsigned char c) { return std::isalnum(c); }))
        return use_->find(value.substr(1));
    // In mixed text such as "icon_$kind", a name that the use lacks becomes empty text and the
    // rest stays.
    return filled(value);
}

// The name after "$" takes in as many letters and digits as follow: with kind="gold", "$kind.png"
// gives "gold.png", while "$kind2" asks for kind2. It needs use_, which find() has checked.
std::string Element::filled(std::string_view value) const {
    std::string result;
    for (size_t at = 0; at < value.size();) {
        size_t end = at + 1;
        if (value[at] == '$') {
            while (end < value.size() && std::isalnum(static_cast<unsigned char>(value[end]))) ++end;
            result += use_->text(value.substr(at + 1, end - at - 1));
        } else result += value[at];
        at = end;
    }
    return result;
}

void Element::wrong(std::string_view name, std::string_view value) const {
    reportError(where() + ": " + std::string(name) + "=\"" + std::string(value) + "\" can't be read");
}

std::vector<float> Element::numbers(std::string_view name) const {
    std::vector<float> result;
    auto value = find(name);
    if (!value) return result;
    for (const char* at = value->c_str(); *at;) {
        if (*at == ' ' || *at == ',') {
            ++at;
            continue;
        }
        char* end;
        result.push_back(std::strtof(at, &end));
        // One bad word drops the whole list: "10px" reads 10, stops at "px", is reported and
        // answers empty, which callers take as not given.
        if (end == at || !std::isfinite(result.back())) {
            wrong(name, *value);
            return {};
        }
        at = end;
    }
    return result;
}

float Element::number(std::string_view name, float fallback) const {
    auto values = numbers(name);
    return values.empty() ? fallback : values[0];
}

bool Element::flag(std::string_view name, bool fallback) const {
    auto value = find(name);
    if (!value) return fallback;
    if (*value == "yes" || *value == "1" || *value == "true") return true;
    // An unreadable flag is reported and counts as false, whatever the fallback.
    if (*value != "no" && *value != "0" && *value != "false") wrong(name, *value);
    return false;
}

Color Element::color(std::string_view name, Color fallback) const {
    auto value = find(name);
    if (!value) return fallback;
    if (auto named = Skin::namedColor(*value)) return *named;
    // Parsing with two different fallbacks tells a failure from a real colour that equals one of
    // them.
    Color read = Color::parse(*value, {0, 0, 0, 0});
    if (read != Color::parse(*value, {1, 1, 1, 1})) {  // only what is no colour answers two fallbacks
        wrong(name, *value);
        return fallback;
    }
    return read;
}

flow::Length Element::length(std::string_view name) const {
    auto value = find(name);
    if (!value) return {};
    // "120" gives {120, -1} and "50%" gives {-1, 0.5}; the -1 stands in the field that is not
    // used.
    if (!value->ends_with('%')) return {number(name, -1), -1};
    double share = numberOf(value->substr(0, value->size() - 1), -1);
    if (share < 0) wrong(name, *value);
    return {-1, static_cast<float>(share) / 100};
}

void Element::reportUnread() const {
    for (const Attribute& attribute : attributes_)
        if (!attribute.read) reportError(where() + ": " + node_.name() + " has no \"" + std::string(attribute.name) + "\"");
}
