/*
 * Works out the price of composing all given gems upwards and builds the offer on it. cost() is
 * the common base: a price of 0 counts as nothing to compose, both for the prompt and for the
 * glow. The request itself carries no gems.
 */
#include "app/ui/gear/gem_compose.h"

#include "app/manager/config/heros.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/myutil/effects.h"
#include "app/net/NetClient.h"
#include "app/net/once.h"
#include "core/format.h"

double GemCompose::cost(const std::vector<Stack>& gems) const {
    double money = 0;
    for (int colour : colours) {
        // Gems made at one level join the loose ones of the next, separately for each colour. With
        // perStep 3, ten of level 1 make three of level 2; with one loose there are four, which
        // make one of level 3. Remainders are dropped, and perStep must not be 0.
        int64_t made = 0;
        for (int level = 1; level < topLevel; ++level) {
            int64_t count = made;
            for (const Stack& stack : gems)
                if (stack.colour == colour && stack.level == level) count += stack.count;
            made = count / perStep;
            money += static_cast<double>(made) * GameConfigManager::getGameCompositeById(gemOf(colour, level + 1))["needMoney"].num();
        }
    }
    return money;
}

void GemCompose::offer(const std::vector<Stack>& gems) const {
    double money = cost(gems);
    if (money <= 0) return net().showErrTxt("暂无可合成宝石");
    // Price and request are copied, so the prompt may outlive this object. Money is checked again
    // on confirming, as it may have been spent meanwhile.
    auto compose = [money, request = request] {
        if (hasMoney(money)) sendUnlessDoubleTapped(request, {});
        else net().showError("e_01034");
    };
    PromptManager::showPrompt(formatText(question, {metColor(hasMoney(money)), money}), compose, {},
                              {{"panelTitle", "一键合成"}, {"check", check}});
}

void GemCompose::showGlow(Node link, const std::vector<Stack>& gems) const {
    constexpr int kBreathing = 470301;
    double money = cost(gems);
    // A glow that is already there is left alone, so it does not start over at each change.
    if (money <= 0 || !hasMoney(money)) MyUtil::removeBinEffectFrom(link);
    else if (!MyUtil::hasBinEffect(link)) MyUtil::showBinEffect(kBreathing, link, {.offset = {4, 0}, .scaleX = 0.27f, .scaleY = 0.65f});
}
