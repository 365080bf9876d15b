/*
 * Builds trees of widgets from XML layouts and arranges them again later. Text is parsed into a
 * LayoutFile, then build() makes a flow::Part with its node for each element, putting a template
 * in place of a kind that is no widget. Measuring and placing give the parts their sizes and
 * positions, and keep() attaches this plan to the nodes, so that arrange() works without the XML.
 * Failures are reported and yield an empty node, or a layout without the failed child.
 */
#include "engine/layout.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "core/report.h"
#include "engine/files.h"
#include "engine/scene/element.h"
#include "engine/view.h"

namespace {

constexpr int kDeepest = 60;                       // elements in each other; a template that uses itself ends here
constexpr const char* kFolder = "uilayout/";
constexpr const char* kCommon = "uilayout/common.xml";

bool readFile(LayoutFile& file, std::string text, std::string path) {
    file.path = std::move(path);
    file.text = std::move(text);
    pugi::xml_parse_result result = file.document.load_buffer(
        file.text.data(), file.text.size(), pugi::parse_default | pugi::parse_trim_pcdata);
    if (!result) {
        reportError(file.where(result.offset) + ": " + result.description());
        return false;
    }
    // Only templates directly below the root count, and their first child is the content. Of two
    // with the same name in one file the last one stays.
    for (pugi::xml_node node : file.document.document_element().children("Template"))
        file.templates[node.attribute("name").value()] = node.first_child();
    return true;
}

// The templates of all layouts: those of the common file and of the files that it includes.
class CommonTemplates {
public:
    // They are read again when a hot update has brought another one of the files.
    static const CommonTemplates& current() {
        static std::unique_ptr<CommonTemplates> templates;
        static int changesSeen = 0;
        // Paths are resolved again only when the counter of changes has moved. Replacing the
        // templates destroys the old files, so a pointer from fileOf() is good only until then.
        const bool mayHaveChanged = std::exchange(changesSeen, Files::changes()) != Files::changes();
        if (!templates || (mayHaveChanged && templates->isOutdated())) templates = std::make_unique<CommonTemplates>();
        return *templates;
    }

    CommonTemplates() {
        const LayoutFile& common = add(kCommon);
        for (pugi::xml_node include : common.document.document_element().children("Include")) {
            const std::string name = std::string(kFolder) + include.attribute("file").value();
            if (!Files::exists(name)) reportError(common.where(include) + ": there is no file " + name);
            // Added even when missing, so that foundAt_ knows its name and isOutdated() can notice
            // its arrival.
            add(name);
        }
    }

    const LayoutFile* fileOf(std::string_view kind) const {
        auto found = fileOf_.find(kind);
        return found == fileOf_.end() ? nullptr : found->second;
    }

private:
    const LayoutFile& add(const std::string& name) {
        // A deque leaves earlier files where they are when it grows, and fileOf_ points to them.
        LayoutFile& file = files_.emplace_back();
        foundAt_[name] = Files::resolve(name);
        if (auto text = Files::read(name)) readFile(file, std::move(*text), name);
        // The template added first stays, so those of the common file win over included ones.
        for (const auto& [kind, node] : file.templates)
            if (!fileOf_.emplace(kind, &file).second) reportError(file.where(node) + ": a second template \"" + kind + "\"");
        return file;
    }

    bool isOutdated() const {
        return std::ranges::any_of(foundAt_, [](const auto& file) { return Files::resolve(file.first) != file.second; });
    }

    std::deque<LayoutFile> files_;
    std::map<std::string, std::string> foundAt_;   // the full path of each file's name
    std::map<std::string, const LayoutFile*, std::less<>> fileOf_;     // by the name of a template
};

bool build(const Element& element, flow::Part& part, int depth);

bool buildTemplate(const Element& use, flow::Part& part, int depth) {
    const LayoutFile* file = use.file().templates.contains(use.kind()) ? &use.file() : CommonTemplates::current().fileOf(use.kind());
    if (!file) {
        reportError(use.where() + ": unknown element \"" + std::string(use.kind()) + "\"");
        return false;
    }
    const bool built = build(Element(*file, file->templates.find(use.kind())->second, &use, true), part, depth + 1);
    // Only now, as the elements of the template may read attributes of the use while they are
    // built.
    use.reportUnread();
    return built;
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
    // Those of each use, inside out.
    for (const Element* inner = &element; inner->outermost(); inner = inner->use()) addChildren(*inner->use());
    finishWidget(element, part);
    element.reportUnread();
    return true;
}

// How a layout stands, kept for arrange(). Its items have one of their own, which goes with their copies.
struct Arrangement {
    std::shared_ptr<flow::Part> plan;
    std::vector<Node> nodes;                       // of its parts, in their order
    bool shared = true;                            // until the first arrange()

    // Both trees are listed in the same order, so a node's place in one gives its copy in the
    // other; the clone must therefore still have the shape of its origin. The plan stays shared
    // until the clone is arranged itself.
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

    // An item and its copies share one plan, so the first arrange() makes a private one and binds
    // it to its own nodes.
    flow::Part& own() {
        if (!std::exchange(shared, false)) return *plan;
        plan = std::make_shared<flow::Part>(*plan);
        bind(*plan, plan->number);
        return *plan;
    }
    void bind(flow::Part& part, int first) const {
        // Numbers run through the whole layout, but the nodes here begin with the item: for an
        // item numbered 5, part 6 is nodes[1].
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
    // Numbers go parent first, so the last child of the last child has the highest. An item 5
    // whose last part is 8 gets the nodes 5 to 8.
    const flow::Part* last = &part;
    while (!last->children.empty()) last = &last->children.back();
    // Points to the item's part but shares ownership of the whole plan, which stays alive as long
    // as one item needs it.
    part.node.attach<Arrangement>(Arrangement{{plan, &part}, {start, nodes.begin() + last->number + 1}});
}

void keep(flow::Part& root) {
    std::vector<Node> nodes;
    number(root, nodes);
    // Moved before keepItems() takes addresses of its parts; the list of nodes is given away only
    // after it has been read there.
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
    const Size screen = View::design();
    flow::measure(root, screen.w);
    Size size = root.size;
    // The root's share is one of the screen: 0.5 of a width of 1280 is 640. Without a share the
    // measured size stays.
    if (root.w.share >= 0) size.w = root.w.share * screen.w;
    if (root.h.share >= 0) size.h = root.h.share * screen.h;
    flow::place(root, size);
    Node made = root.node;
    keep(root);
    return made;
}

// "ui/UI_x.csb" -> "ui/UI_x.xml", below "uilayout/" when it is not there itself
std::string pathOf(std::string_view path) {
    // An empty result means that the file is in neither place; load() and exists() rely on it.
    std::string name(path.substr(0, path.ends_with(".csb") ? path.size() - 4 : path.size()));
    if (!name.ends_with(".xml")) name += ".xml";
    if (Files::exists(name)) return name;
    name = kFolder + name;
    return Files::exists(name) ? name : "";
}

}  // namespace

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

// Climbs from the node to the nearest item or layout that has a plan; if flow::arrange() returns
// false there, the next one outwards is tried. An empty node is passed over without an error.
void arrange(Node node) {
    for (Node top = node; top; top = top.parent())
        if (auto* arrangement = top.part<Arrangement>(); arrangement && flow::arrange(arrangement->own(), node)) return;
    if (node) reportError("\"" + node.name() + "\" is not of a layout, so it can't be arranged");
}

bool exists(std::string_view path) { return !pathOf(path).empty(); }

}  // namespace Layout
