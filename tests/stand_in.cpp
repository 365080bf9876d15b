// Empty panels in place of real ones, for tests of who opens what.
#include <algorithm>
#include <map>

#include "net/net_test.h"

namespace {

// Draws nothing, but keeps the arguments of the latest update in var under "args", where a test
// can read them back.
struct EmptyPanel : Panel {
    Node init(const Value&) override { return Node::create(); }
    void onUpdate(const Value& args) override { var.set("args", args); }
};

const testing::TestInfo* runningTest() { return testing::UnitTest::GetInstance()->current_test_info(); }

std::map<std::string, const testing::TestInfo*> askedBy;       // by panel

// An entry in askedBy outlives its test. Its TestInfo pointer then differs from that of the
// running test, so later tests keep the row as it is.
void replaceIfAsked(PanelRow& row) {
    auto asked = askedBy.find(row.name);
    if (asked == askedBy.end() || asked->second != runningTest()) return;
    row.module = "EmptyPanel";
    row.def = {.layerLv = 1};
}

}  // namespace

void standIn(std::initializer_list<const char*> panels) {
    static const Panels::Module module("EmptyPanel", [] { return std::unique_ptr<Panel>(new EmptyPanel); });
    // Nothing is ever erased from askedBy, so it is empty only at the first call and the change is
    // handed over once per process.
    if (askedBy.empty()) Panels::change(replaceIfAsked);
    for (const char* panel : panels) {
        askedBy[panel] = runningTest();
        // replaceIfAsked can only alter a row that exists, so a panel without one gets a row here.
        if (!std::ranges::count(Panels::rows(), panel, &PanelRow::name)) Panels::Row(panel, "EmptyPanel", {.layerLv = 1});
    }
}
