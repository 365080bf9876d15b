// The road of a purchase: the game hall's own dialog, or an order that is paid by a code or through the channel's SDK.
#include "app/const/LangConst.h"
#include "app/editions.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/table_files.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/net/once.h"
#include "app/session.h"
#include "core/format.h"
#include "engine/codes.h"
#include "engine/game_hall.h"

using game::isEqualPid;

namespace VipManager {
namespace {

void payInGameHall(const Value& goods, int gift) {
    const std::string host = PlatformManager::serviceAddress("payHost");
    // This leaves before the order is noted, so a payment that could not begin is never taken for
    // one that may be paid.
    if (host.empty()) return net().showErrTxt("充值暂未开放");
    noteOrder(goods["id"]);
    // A purchase without a gift carries 0 in its place: goods 201 give "buy,201,0," and then the
    // server and the character.
    const std::string param = formatText("buy,%s,%s,%s,%s", {goods["id"], gift, game::mServerID, net().mId});
    const std::string appId = game::loadExcelCfg("PlatformConfig")["services"]["payAppId"].str();
    // Both values are encoded because an "&" or "=" inside them would otherwise be read as part of
    // the page's own query.
    const std::string page = host + "/plat/social_hall/app_frame/index_v4.html?appid=" + percentEncode(appId) +
                             "&param=" + percentEncode(param);
    GameHall::open("kzgameprotocol:///openembedwebdialog Caption=支付 Width=700 Height=600 New=1 Url=" + page);
}

std::string subChannel() { return isEqualPid("porlan") || isEqualPid("porlan1") ? "54" : PlatformManager::getChannel(); }

// Applies to one edition and there to the gated channel alone. An account marked as not verified
// is barred whatever its age; the others are barred below 18.
bool isBarredByAge() {
    constexpr int kGatedChannel = 550, kAdult = 18;
    if (!isEqualPid("ferro") || Value(subChannel()).num() != kGatedChannel) return false;
    return PlatformManager::getIsRealName() == "false" || PlatformManager::getAge() < kAdult;
}

void payThroughSdk(const Value& goods, int gift, const std::string& order) {
    // The id is copied into the callback, which may run long after this function has returned.
    // Success changes nothing here: the order stays noted until the server's notice drops it. A
    // failure drops it at once and reports it to the server.
    PlatformManager::setSDKPayCallBack([id = goods["id"].str()](bool paid) {
        if (paid) return;
        dropOrder(id);
        net().sendPbMsg(C_3039_IdMsg, {{"strValue", id}});
    });
    // A product code under "channel_" and the sub-channel, such as "channel_54", goes before the
    // common "goodOrder".
    const Value ofChannel = goods["channel_" + subChannel()];
    const int count = isEqualPid("tamburel") || isEqualPid("vbr") ? 1 : goods["gold"].i();
    PlatformManager::doSdkPay(goods["id"].i(), order, goods["rmb"].i(), count, goods["name"].str(),
                              gift ? LangConst("common_gift") : LangConst("common_diamond"),
                              (ofChannel ? ofChannel : goods["goodOrder"]).str(), goods["desc"].str());
}

void payOrder(const Value& goods, int gift, const std::string& order) {
    if (game::isWindow() && !game::isKZGame()) return;
    if (isBarredByAge())
        return PromptManager::showPrompt("根据健康系统限制，您暂时无法进行<br/>充值/购买行为，感谢您的理解", {}, {}, {{"buttonNum", 1}});
    if (order.empty()) return;
    // Noted only after the refusals above, and before the payment opens, so that a connection lost
    // during the payment is noticed by mayBePaid().
    noteOrder(goods["id"]);
    if (goods["rmb"].num() != 0 && isEqualPid("pemtix")) LayerManager::open("Panel_quick_recharge", order);
    else payThroughSdk(goods, gift, order);
}

}  // namespace

void sendRecharge(const Value& goodsId, const Value& giftId, const Value&) {
    const Value goods = goodsId ? GameConfigManager::getGameRechargeById(goodsId) : Value();
    if (!goods) return;
    const int gift = giftId.i();
    // Goods with an "rmb" of 0 do not open the hall's dialog; they take the way of an order like
    // everything in the other editions.
    if (goods["rmb"].num() != 0 && game::isKZGame()) return payInGameHall(goods, gift);
    // The answer arrives later, so goods and gift are held by copy. A refused or empty answer ends
    // the purchase without a note of it.
    sendOnce(C_3004_Int2IdMsg, {{"intValue", goods["id"]}, {"intValue2", gift}}, [goods, gift](const ServerAnswer& order) {
        if (order.result != 0 || !order.body) return;
        payOrder(goods, gift, order.body["strValue"].str());
        LayerManager::cameUnderTheFinger();
    });
}

void sellOnce(const Value& goodsId) {
    // Without a doubtful order the purchase starts at once; otherwise only the confirmed prompt
    // starts it.
    if (!mayBePaid(goodsId)) return sendRecharge(goodsId);
    PromptManager::showPrompt("上次购买可能已经付款，重新登录即可确认。<br/>仍要再次购买吗？", [goodsId] { sendRecharge(goodsId); });
}

std::string getPcRechargeUrl() { return game::isKZGame() ? PlatformManager::serviceAddress("pcRecharge") : ""; }

}  // namespace VipManager
