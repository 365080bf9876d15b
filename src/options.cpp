/*
 * Turns the command line into an Options in one pass from left to right. Words hands out the words
 * one at a time, and readOptions() lets each option take the values that belong to it. Nothing is
 * carried out here: a listing or the help is only left as a function in options.print for the
 * caller. What cannot be read is thrown as a runtime_error. An option given again replaces its
 * earlier value, but --tap and --tell collect theirs.
 */
#include "options.h"

#include <cstdio>
#include <stdexcept>

#include "app/MsgProtocol.h"
#include "app/const/Const.h"
#include "core/clock.h"
#include "core/json.h"

// Written by hand beside the chain in readOptions(), so a new option needs a line in both. A
// closing bracket directly before a double quote would end this raw string early.
static constexpr const char* kHelp = R"(The client of the game. Without --server it plays against a practice server of its own.

  --server HOST:PORT     the game server
  --descriptor FILE      the server's compiled message definitions, in place of proto/message.pb
  --platform KIND        windows1 (the PC client: what a window shows unless said otherwise), android or ios (a phone), windows (the
                         developers' kind, which tells of errors on the screen: what is taken or walked unseen)
  --size WxH             of the window; else 1700x955 for the PC client and 1134x750 for the others
  --user FOLDER          where settings and downloads are kept
  --account NAME[:TOKEN] logs in through the operator's services (PlatformConfig.json), as if a publisher's channel had sent him
  --channel ID           whose addresses a phone then uses: a channel of that file; the PC client uses those of "kzgame"
  --tell MESSAGE         what a channel's SDK or launcher tells the client, as "onInit|5062|kzgame|..."; may be given several times
  --messages             lists the messages as side_id_body, C the client's and S the server's, and ends
  --attributes           lists the codes of message 353 with their names, and ends
  --log                  prints each message that goes out or comes in, and each picture that is missing

  --shot NAME FILE [JSON]   opens a window, page or scene unseen and saves its picture; the JSON are its arguments
  --tap NAME                before that, taps what has this name, title or words of a link; may be given several times.
                            "list_item:3" is the third item
  --shots FOLDER [PATTERN]  saves a picture of each window and page, and sheets of six. The pattern is a part of their names or
                            a system's folder, or a regular expression of such: "forge|Panel_bag"
  --play                    plays without a window: a new character's main road, then the veteran's short road through each
                            system; ends with 0 when all went well
  --reach [PATTERN]         walks the veteran's way from the HUD to each window, as res/reach lists them; ends with 0 when he got
                            to all. The pattern is that of --shots
  --help
)";

static void printHelp() { std::fputs(kHelp, stdout); }

// An id may have a name for either direction, both or none, so it gives up to two lines. The names
// are views, which need not end in a zero byte; hence their length goes to printf.
static void listMessages() {
    constexpr int kHighest = 0x7FFF;               // a frame has two bytes for it
    for (int id = 0; id <= kHighest; ++id)
        for (std::string_view name : {MsgProtocol::reqName(id), MsgProtocol::respName(id)})
            if (!name.empty()) std::printf("%.*s\n", static_cast<int>(name.size()), name.data());
}

static void listAttributes() {
    // Left out itself, unlike the limit in listMessages(): the last code tried is 1999.
    constexpr int kHighest = 2000;
    for (int code = 0; code < kHighest; ++code)
        if (std::string_view name = Const::attributeName(Const::ATT_MAP(code)); !name.empty())
            std::printf("%d %.*s\n", code, static_cast<int>(name.size()), name.data());
}

namespace {

// The command line, word by word.
class Words {
public:
    explicit Words(std::vector<std::string> words) : words_(std::move(words)) {}

    bool more() const { return at_ < words_.size(); }
    // For values that may be left out. In "--shot bag bag.png --log" it is false after the file,
    // so --log is read as the next option and not as JSON. Only two dashes count: "-h" would pass
    // for a value.
    bool valueFollows() const { return more() && !words_[at_].starts_with("--"); }
    // For values that must be there: it takes the next word as it stands, dashes or not, and
    // throws with the name of what is missing when the words have run out.
    std::string next(const char* what) {
        if (!more()) throw std::runtime_error(std::string("missing: ") + what);
        return words_[at_++];
    }

private:
    std::vector<std::string> words_;
    size_t at_ = 0;
};

}  // namespace

static Size readSize(const std::string& text) {
    constexpr float kLeastSide = 100;
    Size size;
    // sscanf tells how many numbers it read, and the sides are looked at only when both are there:
    // "1134" gives one and is refused, "80x750" gives two but is too narrow.
    if (std::sscanf(text.c_str(), "%fx%f", &size.w, &size.h) != 2 || size.w < kLeastSide || size.h < kLeastSide)
        throw std::runtime_error("a size is written 1134x750");
    return size;
}

static Value readArguments(const std::string& json) {
    std::string error;
    Value arguments = parseJson(json, &error);
    // The parser's own words are passed on, so that the user learns what is wrong with his JSON.
    if (!arguments) throw std::runtime_error("arguments: " + error);
    return arguments;
}

// Only the first colon parts name and token: "ann:a:b" gives "ann" and "a:b". Without a colon the
// whole text is the name and the token stays as it was. The channel is not touched, so --channel
// may stand before or after --account.
static void readAccount(const std::string& text, PracticePhone::Account& account) {
    const size_t colon = text.find(':');
    account.name = text.substr(0, colon);
    if (colon != std::string::npos) account.token = text.substr(colon + 1);
    account.time = std::to_string(Clock::wallSeconds());
}

Options readOptions(int argc, char** argv) {
    // The program's own name is skipped. Two pointers in braces make the vector from the range
    // between them, which needs an argc of at least 1.
    Words words({argv + 1, argv + argc});
    Options options;
    while (words.more()) {
        const std::string option = words.next("an option");
        if (option == "--platform") options.platform = words.next("the platform");
        else if (option == "--server") options.server = words.next("HOST:PORT");
        else if (option == "--descriptor") options.descriptor = words.next("the file");
        else if (option == "--user") options.user = words.next("the folder");
        else if (option == "--tap") options.taps.push_back(words.next("the name"));
        else if (option == "--tell") options.messages.push_back(words.next("the message"));
        else if (option == "--channel") options.account.channel = words.next("the channel");
        else if (option == "--account") readAccount(words.next("the account"), options.account);
        else if (option == "--log") options.log = true;
        else if (option == "--messages") options.print = listMessages;
        else if (option == "--attributes") options.print = listAttributes;
        else if (option == "--size") options.size = readSize(words.next("the size"));
        else if (option == "--play") options.play = true;
        else if (option == "--help" || option == "-h") options.print = printHelp;
        else if (option == "--shot") {
            options.shot = words.next("the panel's name");
            options.picture = words.next("the picture's file");
            // The JSON must come directly after the file; later it would be taken for an option.
            if (words.valueFollows()) options.arguments = readArguments(words.next("the arguments"));
        } else if (option == "--shots") {
            options.shots = words.next("the folder");
            if (words.valueFollows()) options.pattern = words.next("the pattern");
        } else if (option == "--reach") {
            options.reach = true;
            // Shares its field with the pattern of --shots: when both give one, the later counts.
            if (words.valueFollows()) options.pattern = words.next("the pattern");
        } else {
            // A stray value ends here too: in "--play forge" nothing takes "forge", so it is read
            // as an option and refused.
            throw std::runtime_error("unknown option " + option + "; --help lists them");
        }
    }
    return options;
}
