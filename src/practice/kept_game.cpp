#include "practice/kept_game.h"

#include <filesystem>
#include <utility>

#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/game.h"

namespace Practice {

KeptGame::KeptGame(Game& game, std::string file) : game_(game), file_(std::move(file)) { read(); }
KeptGame::~KeptGame() { write(); }

void KeptGame::look() {
    constexpr double kPauseMs = 5000;
    if (Clock::now() < nextLook_) return;
    nextLook_ = Clock::now() + kPauseMs;
    write();
}

// A file that can't be read is kept: somebody may still mend it.
void KeptGame::read() {
    Value memory = Record{};
    if (std::filesystem::exists(file_)) {
        std::string error;
        written_ = Files::read(file_).value_or("");
        memory = parseJson(written_, &error);
        if (!memory.isRecord() || !memory["created"].isList()) {
            const std::filesystem::path place = file_;
            setAside_ = place.stem().string() + "-" + std::to_string(Clock::wallSeconds()) + place.extension().string();
            std::error_code ignored;
            std::filesystem::rename(place, place.parent_path() / setAside_, ignored);
            reportError("the practice game can't be read, and begins anew: " + (error.empty() ? file_ : error));
            memory = Record{};
        }
    }
    game_.recall(memory);
}

void KeptGame::write() {
    std::string text = toJson(game_.memory());
    if (text != written_ && Files::replaceFile(file_, text)) written_ = std::move(text);
}

}  // namespace Practice
