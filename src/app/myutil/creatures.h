// A monster or a pet inside a widget.
#pragma once
#include "app/myutil/figures.h"

namespace MyUtil {

// As showBinCloth. Without art it is painted as what its name tells of, as on the map, an animal half from the side.
Node showCreature(Node widget, const Value& model, const Value& name, FigureOptions options = {});

}  // namespace MyUtil
