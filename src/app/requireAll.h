// Texts, tables and every manager in the state of a fresh start: before a login, after a hot update.
#pragma once

void requireAll();
void startManagers();                              // the managers alone; what they learn of a character: net/state/login.cpp
void endManagers();
