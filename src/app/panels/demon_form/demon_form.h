// What the windows of the demon forms and of their appearances share. Types 1 to 5 are forms, the later ones appearances.
#pragma once
#include "app/ui/panel.h"

void storeDemonStep(const Value& type, const Value& answer);   // of C_3361_IntIdMsg
void sendHuanHua(Panel& page, const Value& type);              // shows it on the player; 0: none. EVENT_RUMO_SHOW_HIDE tells of it
void initPlayer(Node place, const Value& row);                 // the player's figure with that row's form
