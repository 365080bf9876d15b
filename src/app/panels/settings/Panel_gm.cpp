// Commands of game masters: each row sends its command with what is typed beside it. Whoever opens it checks the player's
// "gm" first. Some words mean something to the client itself and are sent nowhere.
#include <algorithm>
#include <cctype>
#include <cmath>
#include <filesystem>

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/control/main_role/MainRole.h"
#include "app/editions.h"
#include "app/manager/config/table_files.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/myutil/numbers.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/session.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/util.h"
#include "engine/files.h"

namespace {

// What was last sent from each row, kept on the development PC and in the PC client.
namespace History {
std::string file() { return std::filesystem::absolute("kelvarGm.data").string(); }
// Gives a record in every case, so callers can look up and set commands without checking: off
// Windows, with no file or with unreadable contents it is empty.
Value read() {
    Value texts = game::isWindow() ? util::decode(Files::read(file()).value_or("")) : Value();
    return texts.isRecord() ? texts : Record{};
}
// Reads the whole file and writes it back with one entry changed, so the texts of other commands
// survive. The cache is purged after the write, so that a later read finds the new contents.
void keep(const std::string& command, const std::string& text) {
    if (!game::isWindow()) return;
    Value texts = read();
    texts.set(command, text);
    Files::replaceFile(file(), util::encode(texts) + "\n");
    Files::purgeCache();
}
}  // namespace History

// Actions of the client that a row names behind "loadStr".
struct ClientAction { std::string_view name; void (*run)(const std::string& text); };
// Chosen by the end of the row's command, so a command containing "loadStr" and ending in
// "fly2Npc" runs this with the typed text.
constexpr ClientAction kActions[]{{"fly2Npc", [](const std::string& npc) { net().fly2Npc(npc); }}};

// Words are looked for in a lower-case copy, but the fields are cut from the text as typed:
// "OpenAll,Bag" is recognised and passes on "Bag" with its capital.
struct Word { std::string_view word; void (*run)(const std::vector<std::string>& fields); };
// Anywhere in the text; the fields are separated by ",".
constexpr Word kWords[]{
    {"openall", [](const std::vector<std::string>& f) { f.size() > 1 ? FunManager::forceOpen(f[1]) : FunManager::openAllSystem(); }},
    {"showlog", [](const std::vector<std::string>&) { printTag("msg"); }},
    {"showmsglog", [](const std::vector<std::string>& f) { net().setShowMsgLog(f.size() > 1 && f[1] == "1"); }},
    {"showtv", [](const std::vector<std::string>& f) { net().setShowTv(f.size() > 1 && f[1] == "1"); }},
    {"logmainrole", [](const std::vector<std::string>&) { MainRole::printLog = !MainRole::printLog; }},
};

// Tries each meaning in turn: an action of the client, then a word in the text, and only then a
// message to the server. The text is remembered first, so commands that are sent nowhere are kept
// too.
void send(const std::string& command, const std::string& text) {
    History::keep(command, text);
    // Such a command stops here even when no action matches its end, and never reaches the server.
    if (command.find("loadStr") != std::string::npos) {
        for (const auto& [name, run] : kActions)
            if (command.ends_with(name)) run(text);
        return;
    }
    std::string small = text;
    // The unsigned parameter matters: std::tolower is undefined for negative values, which bytes
    // of Chinese text can be where char is signed.
    std::ranges::transform(small, small.begin(), [](unsigned char c) { return std::tolower(c); });
    for (const auto& [word, run] : kWords)
        if (small.find(word) != std::string::npos) return run(util::split(text, ","));
    // The row "gm" sends the typed text as the whole command. Any other row sends "command;text",
    // or the bare command when nothing was typed.
    if (command == "gm") net().sendGMessage(text);
    else net().sendGMessage(text.empty() ? command : command + ";" + text);
}

}  // namespace

class Panel_gm : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_gm.csb");
        widget.get<Text>("txt").set("GM(" + PlatformManager::getAccount() + ")" + net().mId + " " + game::mServerID);
        // The server's times are in milliseconds, while the formatter takes seconds.
        auto date = [](double ms) { return AppUtil::formatSeconds2Date(std::floor(ms / 1000)); };
        std::string dates = formatText("开服时间(%d天):", {game::getSvrOpenDay()}) + date(net().getSvrOpenTime());
        if (net().getSvrMergeTime() > 0) dates += formatText(" 合服时间(%d天):", {game::getSvrMergerDay()}) + date(net().getSvrMergeTime());
        widget.get<Text>("txt_open").set(dates);
        // getWeek counts from 1, Monday, to 7, Sunday, so 1 is taken off for the array.
        auto clockText = [](double now) {
            constexpr const char* kDays[]{"一", "二", "三", "四", "五", "六", "日"};
            return "服务器当前时间:" + AppUtil::formatSeconds2Date(now) + " 周" + kDays[AppUtil::getWeek(now) - 1];
        };
        MyUtil::showCountDown(widget.get("txt_server"), std::floor(net().getServerTime() / 1000), clockText, {}, {.is_up = true});
        return widget;
    }

    void onOpen(const Value&) override {
        // The history is read once per opening and copied into the cell function; texts sent after
        // that are prefilled only when the window is opened again.
        auto drawCommand = [history = History::read()](Node cell, const Value& row) {
            std::string command = row["gm"].str(), hint = row["desc"].str();
            cell.get<Text>("txt_title").set(row["name"]);
            cell.get<Text>("txt_desc").set(hint.empty() ? "" : "输入:" + hint);
            Node place = cell.get("img_input");
            EditBox input = EditBox::create(place.size());
            // The "gmdate" row starts with the server's present time as a ready example to edit,
            // and the others with what was last sent from them.
            input.setFontSize(18).set(
                command == "gmdate" ? AppUtil::formatSeconds2Date(net().getServerTime() / 1000, AppUtil::kSlashes) : history[command].str());
            // A cell can be drawn more than once; without this, input boxes would pile up in it.
            place.removeChildren();
            place.add(input, 0, "input").setPosition(place.width() / 2, place.height() / 2);
            // The handler keeps its own copies of the command and the input's handle, and reads
            // the text when pressed, not when drawn.
            cell.get("btn_get").setVisible(true).onClick([=] { send(command, input.text()); });
        };
        Com_listView(widget.get("list_gm"), game::reload("GameGm"), {.spaceX = 3, .hideTailItem = true}, drawCommand);
    }
};
PANEL(Panel_gm, .noTop = true);
