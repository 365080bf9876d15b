#pragma once

void requireAll();                                 // every manager in the state of a fresh start, before a login
