/*
 * Adds to an error message the turns that are running, then gives it to the handler that is set,
 * or else to stderr. Turn objects keep the stack of turns by their lifetime.
 */
#include "core/report.h"

#include <cstdio>
#include <vector>

namespace {
ErrorHandler theHandler;
// Views, not copies: the text given to a Turn must live as long as it does.
std::vector<std::string_view> turns;
bool reporting = false;
}  // namespace

// Answers the handler that was set before, so a caller can put it back.
ErrorHandler setErrorHandler(ErrorHandler handler) {
    std::swap(theHandler, handler);
    return handler;
}

void reportError(std::string_view message) {
    std::string text(message);
    if (std::string where = currentTurns(); !where.empty()) text += "\n  in " + where;
    // An error reported from within the handler goes to stderr instead of calling it again without
    // end.
    if (theHandler && !reporting) {
        reporting = true;
        try {
            theHandler(text);
        } catch (...) {
            std::fprintf(stderr, "the error handler failed on: %s\n", text.c_str());
        }
        reporting = false;
    } else {
        std::fprintf(stderr, "[ERROR] %s\n", text.c_str());
    }
}

void reportThrown(std::exception_ptr thrown) {
    try {
        std::rethrow_exception(thrown);
    } catch (const std::exception& e) {
        reportError(e.what());
    } catch (...) {
        reportError("unknown exception");
    }
}

std::string currentTurns() {
    std::string text;
    for (std::string_view turn : turns) text.append(text.empty() ? "" : " > ").append(turn);
    return text;
}

Turn::Turn(std::string_view where) { turns.push_back(where); }
Turn::~Turn() { turns.pop_back(); }
