// An item's name in the colour of its quality, the icon of one particular piece, and the mark of a picked one.
#pragma once
#include "app/ui/widgets/Com_item.h"

void showItemName(Node text, const Value& itemId);         // in its own colour, also where its icon is framed more richly

// From its record, of the bag or of a message: bound as that says, and a tap opens the tip of this very piece.
Com_item showItemRecord(Node place, const Value& item, const Value& count = {});

// The frame of a selection and a tick: among many coloured frames the former alone is easily missed.
void showPicked(const Com_item& cell, bool picked);
