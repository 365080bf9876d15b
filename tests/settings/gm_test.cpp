// The panel of game masters: what each row sends, and the words that the client keeps to itself.
#include <filesystem>

#include "app/AppUtil.h"
#include "app/MyLog.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"

// As a player's client, it works in the player's folder.
class GmTest : public ClientTest {
protected:
    GmTest() {
        Files::packagePath();                      // it is found from the former folder
        std::filesystem::create_directories(Files::userPath());
        std::filesystem::current_path(Files::userPath());
    }
    // Restores the former folder, so that tests that follow in the same process find their files.
    ~GmTest() override { std::filesystem::current_path(before_); }

    // Finds a row by its title; an unknown title gives an empty Node.
    static Node row(std::string_view title) {
        for (Node cell : Com_listView(shown("list_gm").id()).getItems())
            if (cell.get<Text>("txt_title").text() == title) return cell;
        return {};
    }
    static void send(std::string_view title, std::string_view text) {
        row(title).get<EditBox>("input").set(text);
        row(title).get("btn_get").click();
    }

private:
    // Set before the constructor's body runs, so it holds the folder from before the change.
    const std::filesystem::path before_ = std::filesystem::current_path();
};

TEST_F(GmTest, RowsSendTheirCommand) {
    startClient("android");
    enterGame();
    open("Panel_gm");
    int printed = 0;
    // Counts the log's lines instead of printing them. The former output is put back below,
    // because the lambda refers to a local variable.
    auto before = MyLog::setOutput([&printed](const std::string&) { ++printed; });
    struct Case { const char *row, *text, *sent; };
    const Case cases[]{
        {"修改等级", "300", "gmlv;300"},  {"获取服务器时间", "", "gmgetdate"}, {"直接输入", "gmmoney;5000", "gmmoney;5000"},
        {"修改等级", "ShowLog", nullptr}, {"增加道具", "showtv,0", nullptr},   {"移动到指定NPC", "nobody", nullptr},
    };
    for (const auto& [title, text, wanted] : cases) {
        send(title, text);
        // A null in sent means that the client keeps the words to itself; takeSent() then yields
        // an empty text.
        EXPECT_EQ(takeSent(C_12_IdMsg)["strValue"].str(), wanted ? wanted : "") << title << " " << text;
    }
    MyLog::setOutput(before);
    EXPECT_GT(printed, 0);
    EXPECT_FALSE(net().showtv);
    // The same word in capitals works too, and in a row meant for something else.
    send("增加道具", "SHOWTV,1");
    EXPECT_TRUE(net().showtv);
    EXPECT_FALSE(std::filesystem::exists("kelvarGm.data")) << "phones keep nothing";
}

TEST_F(GmTest, ThePcRemembersWhatWasSent) {
    enterGame();
    open("Panel_gm");
    send("修改等级", "120");
    LayerManager::close("Panel_gm");
    // Lets the closing finish, so that the text is read from a newly opened panel.
    step();
    open("Panel_gm");
    EXPECT_EQ(row("修改等级").get<EditBox>("input").text(), "120");
    // The server's time is in milliseconds, hence the division; the first four characters of the
    // date are the year.
    const std::string year = AppUtil::formatSeconds2Date(net().getServerTime() / 1000, 3).substr(0, 4);
    EXPECT_TRUE(row("修改时间").get<EditBox>("input").text().starts_with(year + "/"));
}
