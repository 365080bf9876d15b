#include "engine/layout.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <utility>

#include "core/report.h"
#include "engine/files.h"
#include "engine/scene/element.h"
#include "engine/view.h"

namespace {

constexpr int kDeepest = 60;                       // elements in each other; a template that uses itself ends here
constexpr const char* kCommon = "uilayout/common.xml";

bool readFile(LayoutFile& file, std::string text, std::string path) {
    file.path = std::move(path);
    file.text = std::move(text);
    pugi::xml_parse_result result = file.document.load_buffer(
        file.text.data(), file.text.size(), pugi::parse_default | pugi::parse_trim_pcdata);
    if (!result) {
        auto offset = std::clamp<std::ptrdiff_t>(result.offset, 0, static_cast<std::ptrdiff_t>(file.text.size()));
        auto line = std::count(file.text.begin(), file.text.begin() + offset, '\n') + 1;
        reportError(file.path + ":" + std::to_string(line) + ": " + result.description());
        return false;
    }
    for (pugi::xml_node node : file.document.document_element().children("Template"))
        file.templates[node.attribute("name").value()] = node.first_child();
    return true;
}

// The templates of all files, read again when a hot update brings another file.
const LayoutFile& common() {
    static std::unique_ptr<LayoutFile> file;
    std::string path = Files::resolve(kCommon);
    static std::string read;
    if (!file || path != read) {
        file = std::make_unique<LayoutFile>();
        read = path;
        if (auto text = path.empty() ? std::nullopt : Files::read(path)) readFile(*file, std::move(*text), kCommon);
    }
    return *file;
}

bool build(const Element& element, flow::Part& part, int depth);

bool buildTemplate(const Element& use, flow::Part& part, int depth) {
    for (const LayoutFile* file : {&use.file(), &common()})
        if (auto found = file->templates.find(use.kind()); found != file->templates.end()) {
            bool built = build(Element(*file, found->second, &use, true), part, depth + 1);
            use.reportUnread();
            return built;
        }
    reportError(use.where() + ": unknown element \"" + std::string(use.kind()) + "\"");
    return false;
}

bool build(const Element& element, flow::Part& part, int depth) {
    if (depth > kDeepest) {
        reportError(element.where() + ": too many elements in each other");
        return false;
    }
    if (!makeWidget(element, part)) return buildTemplate(element, part, depth);
    auto addChildren = [&](const Element& parent) {
        part.children.reserve(part.children.size() + static_cast<size_t>(std::distance(parent.xml().begin(), parent.xml().end())));
        for (pugi::xml_node child : parent.xml().children()) {
            if (child.type() != pugi::node_element || std::string_view(child.name()) == "Template") continue;
            flow::Part made;
            if (build(Element(parent.file(), child, parent.use()), made, depth + 1)) part.children.push_back(std::move(made));
        }
    };
    addChildren(element);
    for (const Element* inner = &element; inner->outermost(); inner = inner->use()) addChildren(*inner->use());  // of each use, inside out
    finishWidget(element, part);
    element.reportUnread();
    return true;
}

// How a layout stands, kept for arrange(). Its items have one of their own, which goes with their copies.
struct Arrangement {
    std::shared_ptr<flow::Part> plan;
    std::vector<Node> nodes;  // of its parts, in their order
    bool shared = true;  // until the first arrange()

    void cloneTo(Node clone) const {
        std::vector<Node> from, to, copies;
        collect(nodes[0], from);
        collect(clone, to);
        for (const Node& node : nodes) {
            auto found = std::find(from.begin(), from.end(), node);
            copies.push_back(found == from.end() ? Node() : to[static_cast<size_t>(found - from.begin())]);
        }
        clone.attach<Arrangement>(Arrangement{plan, std::move(copies)});
    }
    static void collect(const Node& node, std::vector<Node>& all) {
        all.push_back(node);
        for (const Node& child : node.children()) collect(child, all);
    }

    flow::Part& own() {
        if (!std::exchange(shared, false)) return *plan;
        plan = std::make_shared<flow::Part>(*plan);
        bind(*plan, plan->number);
        return *plan;
    }
    void bind(flow::Part& part, int first) const {
        part.node = nodes[static_cast<size_t>(part.number - first)];
        for (flow::Part& child : part.children) bind(child, first);
    }
};

void number(flow::Part& part, std::vector<Node>& nodes) {
    part.number = static_cast<int>(nodes.size());
    part.source = nullptr;
    nodes.push_back(part.node);
    for (flow::Part& child : part.children) number(child, nodes);
}

void keepItems(const std::shared_ptr<flow::Part>& plan, flow::Part& part, const std::vector<Node>& nodes) {
    auto start = nodes.begin() + part.number;
    for (flow::Part& child : part.children) keepItems(plan, child, nodes);
    if (!part.item) return;
    const flow::Part* last = &part;
    while (!last->children.empty()) last = &last->children.back();
    part.node.attach<Arrangement>(Arrangement{{plan, &part}, {start, nodes.begin() + last->number + 1}});
}

void keep(flow::Part& root) {
    std::vector<Node> nodes;
    number(root, nodes);
    auto plan = std::make_shared<flow::Part>(std::move(root));
    keepItems(plan, *plan, nodes);
    plan->node.attach<Arrangement>(Arrangement{plan, std::move(nodes)});
}

Node buildFile(const LayoutFile& file) {
    flow::Part root;
    pugi::xml_node top = file.document.document_element();
    if (!top) reportError(file.path + ": there is no element");
    if (!top || !build(Element(file, top), root, 0)) {
        root.node.remove();
        return {};
    }
    Size screen = View::design();
    flow::measure(root, screen.w);
    flow::place(root, {root.w.share >= 0 ? root.w.share * screen.w : root.size.w, root.h.share >= 0 ? root.h.share * screen.h : root.size.h});
    Node made = root.node;
    keep(root);
    return made;
}

// "ui/UI_x.csb" -> "ui/UI_x.xml", below "uilayout/" when it is not there itself
std::string pathOf(std::string_view path) {
    std::string name(path.substr(0, path.ends_with(".csb") ? path.size() - 4 : path.size()));
    if (!name.ends_with(".xml")) name += ".xml";
    if (Files::exists(name)) return name;
    name = "uilayout/" + name;
    return Files::exists(name) ? name : "";
}

}  // namespace

std::string LayoutFile::where(const pugi::xml_node& node) const {
    auto line = std::count(text.begin(),
                           text.begin() + std::clamp<std::ptrdiff_t>(node.offset_debug(), 0, static_cast<std::ptrdiff_t>(text.size())),
                           '\n') +
                1;
    return path + ":" + std::to_string(line);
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
    if (outermost_ && use_->names(name) && !passesOn(node_, name))
        if (auto given = use_->find(name)) return given;  // the template's own value gives way
    if (!attribute) return {};
    std::string_view value = attribute->value;
    if (!use_ || value.find('$') == std::string_view::npos) return std::string(value);
    // "$x" alone is not given where x is not.
    if (value[0] == '$' && std::all_of(value.begin() + 1, value.end(), [](unsigned char c) { return std::isalnum(c); }))
        return use_->find(value.substr(1));
    return filled(value);
}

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
    if (*value != "no" && *value != "0" && *value != "false") wrong(name, *value);
    return false;
}

Color Element::color(std::string_view name, Color fallback) const {
    auto value = find(name);
    if (!value) return fallback;
    Color one = Color::parse(*value, {0, 0, 0, 0});
    if (one != Color::parse(*value, {1, 1, 1, 1})) {
        wrong(name, *value);
        return fallback;
    }
    return one;
}

flow::Length Element::length(std::string_view name) const {
    auto value = find(name);
    if (!value) return {};
    if (!value->ends_with('%')) return {number(name, -1), -1};
    double share = numberOf(value->substr(0, value->size() - 1), -1);
    if (share < 0) wrong(name, *value);
    return {-1, static_cast<float>(share) / 100};
}

void Element::reportUnread() const {
    for (const Attribute& attribute : attributes_)
        if (!attribute.read) reportError(where() + ": " + node_.name() + " has no \"" + std::string(attribute.name) + "\"");
}

namespace Layout {

Node load(std::string_view path) {
    std::string name = pathOf(path);
    auto text = name.empty() ? std::nullopt : Files::read(name);
    if (!text) {
        reportError("there is no layout \"" + std::string(path) + "\"");
        return {};
    }
    return parse(*text, name);
}

Node parse(std::string_view xml, std::string_view path) {
    LayoutFile file;
    return readFile(file, std::string(xml), std::string(path)) ? buildFile(file) : Node();
}

void arrange(Node node) {
    for (Node top = node; top; top = top.parent())
        if (auto* arrangement = top.part<Arrangement>(); arrangement && flow::arrange(arrangement->own(), node)) return;
    if (node) reportError("\"" + node.name() + "\" is not of a layout, so it can't be arranged");
}

bool exists(std::string_view path) { return !pathOf(path).empty(); }

}  // namespace Layout
