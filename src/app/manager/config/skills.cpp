/*
 * Gathers the skill numbers behind a table's full ids once for each field, so that later questions
 * are a single lookup.
 */
#include "app/manager/config/skills.h"

namespace GameConfigManager {

bool IsSkillOf::operator()(const Value& skill) const {
    Value skills = table.made(field, [&] {
        Value all = Value::record();
        for (const Value& row : table.rows().items())
            if (Value number = skillOf(row[field])) all.set(number, true);
        return all;
    });
    return bool(skills[skill.num()]);
}

}  // namespace GameConfigManager
