/*
 * Carries the game's memory between one start and the next as JSON in a file. The constructor
 * takes a lock and reads, look() writes in between, and the destructor writes a last time; without
 * the lock nothing is written. What the player must be told collects in news_ until takeNews()
 * empties it.
 */
#include "practice/kept_game.h"

#include <filesystem>
#include <utility>

#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/game.h"

namespace Practice {

KeptGame::KeptGame(Game& game, std::string file) : game_(game), file_(std::move(file)) {
    isKeeper_ = lock_.take(file_);
    if (!isKeeper_) news_ = "游戏已在另一个窗口中运行，本窗口的进度不会保存。";
    read();
}

KeptGame::~KeptGame() { write(); }

std::string KeptGame::takeNews() { return std::exchange(news_, {}); }

void KeptGame::look() {
    constexpr double kPauseMs = 5000;
    if (Clock::now() < nextLook_) return;
    nextLook_ = Clock::now() + kPauseMs;
    write();
}

// A file that can't be read is kept: somebody may still mend it.
void KeptGame::read() {
    // Without a file the game is still told to recall, from an empty record.
    Value memory = Record{};
    if (std::filesystem::exists(file_)) {
        std::string error;
        written_ = Files::read(file_).value_or("");
        memory = parseJson(written_, &error);
        if (!memory.isRecord() || !memory["created"].isList()) {
            const std::filesystem::path place = file_;
            const std::string name = place.stem().string() + "-" + std::to_string(Clock::wallSeconds()) + place.extension().string();
            std::error_code ignored;
            // With the error code a failed renaming does not throw, and the game begins all the
            // same.
            std::filesystem::rename(place, place.parent_path() / name, ignored);
            news_ = "上次的游戏记录已损坏，无法读取。它已另存为" + name + "，游戏将重新开始。";
            reportError("the practice game can't be read, and begins anew: " + (error.empty() ? file_ : error));
            memory = Record{};
        }
    }
    game_.recall(memory);
}

void KeptGame::write() {
    if (!isKeeper_) return;
    std::string text = toJson(game_.memory());
    if (text == written_) return;
    // written_ changes only after success, so a failed write is tried again at the next look,
    // while the player hears of it once.
    if (Files::replaceFile(file_, text)) written_ = std::move(text);
    else if (!std::exchange(toldOfFailure_, true)) news_ = "游戏进度无法保存，请检查磁盘空间。";
}

}  // namespace Practice
