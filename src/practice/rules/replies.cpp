/*
 * Keeps the list of living recorders, in which each enters and removes itself, and adds each noted
 * reply to all of them.
 */
#include "practice/rules/replies.h"

namespace Practice {

static std::vector<Replies*> living;

Replies::Replies() { living.push_back(this); }
Replies::~Replies() { std::erase(living, this); }

void Replies::note(Reply reply) {
    for (Replies* replies : living) replies->all.push_back(reply);
}

}  // namespace Practice
