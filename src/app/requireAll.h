#pragma once

// Texts, tables and every manager in the state of a fresh start: before a login, after a hot update.
void requireAll();
void startManagers();                              // the managers alone
