/*
 * Runs one hot update at a time, from the manifest check to a closing callback, and turns the
 * asset manager's events into calls on the caller's functions. update() stores the manager and the
 * callbacks in the shared state, sets handle() as the listener and starts the check; a new version
 * then leads on to the download. An event that ends the update goes through end(), which empties
 * the state before it tells the caller.
 */
#include "app/manager/UpdateManager.h"

#include "core/format.h"
#include "engine/files.h"
#include "native/asset_manager.h"

namespace {

struct State {
    std::shared_ptr<AssetManager> assets;
    UpdateParams params;
    int failedFiles = 0;
};
State state;

// Files that failed count neither as done nor as waiting: of 10 files with 3 waiting and 1 failed,
// the text says 6/10.
std::string progressText(const AssetManager& assets) {
    int done = assets.totalFiles() - assets.waitingFiles() - state.failedFiles;
    return formatText("[ 正在更新，文件大小:%.2fM 文件个数:%d/%d ]",
                      {static_cast<double>(assets.totalBytes()) / 1024 / 1024, done, assets.totalFiles()});
}

std::string errorText(AssetEvent event, const AssetManager& assets) {
    switch (event) {
        case AssetEvent::noLocalManifest: return "获取本地Manifest文件失败";
        case AssetEvent::decompressFailed: return "解压文件出错，请尝试重新启动游戏。如果多次更新失败，请联系客服人员";
        case AssetEvent::updateFailed:
            return formatText(
                "更新文件出现异常 失败文件个数:%d/%d，请点击重新下载。如果多次更新失败，请尝试重新启动游戏，还是失败请联系客服人员",
                {state.failedFiles, assets.totalFiles()});
        default: return "检查更新文件失败，请点击重新下载。如果多次更新失败，请尝试重新启动游戏，还是失败请联系客服人员";
    }
}

// The assets are cleared before the call, so that it can start the next update.
template <class... Args>
void end(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args) {
    // The copy is needed because clear() empties the state that the reference points into. The
    // arguments were computed before this function was entered, so they no longer need the asset
    // manager.
    auto call = callback;
    UpdateManager::clear();
    if (call) call(args...);
}

void handle(AssetEvent event) {
    AssetManager& assets = *state.assets;
    switch (event) {
        case AssetEvent::newVersionFound: return assets.update();
        case AssetEvent::assetUpdated: return;
        // One failed file does not end the update. The count feeds the progress text and the
        // message of updateFailed.
        case AssetEvent::errorUpdating: ++state.failedFiles; return;
        case AssetEvent::progress:
            if (auto call = state.params.onProgress) call(assets.percent(), progressText(assets));
            return;
        case AssetEvent::updateFinished: return end(state.params.onSuccess, assets.needsRestart());
        case AssetEvent::alreadyUpToDate: return end(state.params.onAlreadyUpdate);
        default: return end(state.params.onError, errorText(event, assets), static_cast<int>(event));
    }
}

}  // namespace

namespace UpdateManager {

void update(UpdateParams params) {
    // The search path is added before the manager is made, and it stays even when the manifest
    // check below fails.
    Files::addSearchPath(Files::writablePath() + params.updateName, Files::At::front);
    auto assets = AssetManager::create(
        params.packageUrl, params.localManifest, params.updateName, params.remoteVersion, params.projectFileName);
    if (!assets->isManifestLoaded()) {
        if (params.onError) params.onError("获取本地版本文件失败", {});
        return;
    }
    // From here on params is moved from, so create() and the early error above must come first.
    // The assignment also sets failedFiles back to 0. The listener follows it, since handle()
    // reads state.assets without a test.
    state = {assets, std::move(params)};
    assets->setListener(handle);
    assets->checkUpdate();
}

void clear() {
    // Without this, an event from a manager that something else still holds would reach handle()
    // with no assets in the state.
    if (state.assets) state.assets->setListener({});
    state = {};
}

}  // namespace UpdateManager
