// Field names that live as long as the program, each kept once.
#pragma once
#include "core/value.h"

const char* lastingName(const Key& key);           // of a text key; ends with a zero byte
