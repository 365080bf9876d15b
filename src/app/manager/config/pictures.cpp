// What icons stand for, so that those without a picture file show the name and quality of their item, skill or pet.
#include <algorithm>
#include <unordered_map>

#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/manager/config/GameConfigManager.h"
#include "engine/skin.h"

namespace GameConfigManager {

namespace {

using Meanings = std::unordered_map<std::string, Skin::Meaning>;

// The large form of an icon, "B12^1.png", means the same as the small one.
std::string withoutEnding(std::string_view picture) {
    return std::string(picture.substr(0, std::min(picture.rfind('.'), picture.rfind('^'))));
}

void addIcons(Meanings& all, Table& table, const char* letter) {
    for (const Value& row : table.rows().items())
        for (int job = 1; job <= static_cast<int>(row["iconId"].size()); ++job)
            all.emplace(letter + row["iconId"][job].str(),
                        Skin::Meaning{ItemConst::getRealName(row["name"], row["name"].size() > 1 ? job - 1 : 0), row["quality"].i()});
}

void addEmblems(Meanings& all) {
    auto add = [&](const Value& picture, const Value& name) {
        if (picture) all.emplace(withoutEnding(picture.str()), Skin::Meaning{.text = name.str(), .emblem = true});
    };
    for (const Value& row : gameSysOpens.rows().items())
        for (const Value& picture : {row["btnId"], row["openIcoId"], row["previewImg"]}) add(picture, row["name"]);
    add("rongyusys001", gameSysOpens[SystemId::kHonour]["name"]);      // the second pictures of two buttons
    add("sc2", gameSysOpens[SystemId::kFirstRecharge]["name"]);
}

// Of "神剑·赤霄" the own name, in the colour of the element or the kind of blow that it tells of.
Skin::Meaning ofSkill(const std::string& name) {
    enum Quality { Green = 1, Blue, Purple, Gold, Orange, Red };
    constexpr std::string_view kDot = "·";
    constexpr std::pair<std::string_view, Quality> kWords[] = {
        {"火", Orange}, {"焰", Orange}, {"雷", Purple}, {"影", Purple}, {"魔", Purple}, {"风", Green}, {"毒", Green},
        {"冰", Blue},   {"盾", Gold},   {"守", Gold},   {"飞升", Gold}, {"斩", Red},    {"刺", Red},   {"血", Red}};
    const size_t dot = name.find(kDot);
    Skin::Meaning meaning{dot == std::string::npos ? name : name.substr(dot + kDot.size()), Blue};
    const auto word = std::ranges::find_if(kWords, [&](const auto& entry) { return name.find(entry.first) != std::string::npos; });
    if (word != std::end(kWords)) meaning.quality = word->second;
    return meaning;
}

Meanings gather() {
    constexpr int kBuff = 1, kPet = 4, kBoss = 5;     // the qualities whose colours they take
    Meanings all;
    addIcons(all, itemConfigs, "U");
    addIcons(all, gameSkillFuWen, "U");
    addIcons(all, equipConfigs, "B");
    for (const Value& row : gameSkills.rows().items()) all.emplace("skill/" + row["id"].str(), ofSkill(row["name"].str()));
    for (const Value& row : gameHuanchong.rows().items())
        all.emplace(withoutEnding(row["head"].str()), Skin::Meaning{row["name"].str(), kPet});
    for (const Value& row : gameMonsters.rows().items())
        if (row["head"]) all.emplace("monhead/" + row["head"].str(), Skin::Meaning{row["name"].str(), -1});
    for (const Value& row : gameMonsters.rows().items())
        all.emplace("picicon/jbosshead/" + row["id"].str(), Skin::Meaning{row["name"].str(), kBoss});
    for (const Value& row : gameTitle.rows().items()) all.emplace(row["icoUrl"].str(), Skin::Meaning{row["name"].str(), -1});
    for (const Value& row : gameBuffs.rows().items())
        if (row["icon"]) all.emplace("buff/" + row["icon"].str(), Skin::Meaning{getBuffWords(row["id"])["name"].str(), kBuff});
    addEmblems(all);
    return all;
}

}  // namespace

void explainPictures() {
    Skin::explainPictures([all = Meanings()](std::string_view picture) mutable {
        if (picture.starts_with("activity/")) return Skin::Meaning{.text = "活动", .emblem = true};     // an operator's event
        if (all.empty() && itemConfigs.rows()) all = gather();
        auto found = all.find(withoutEnding(picture));
        return found == all.end() ? Skin::Meaning() : found->second;
    });
}

}  // namespace GameConfigManager
