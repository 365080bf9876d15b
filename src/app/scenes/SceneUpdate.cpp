// The hot update: newer files of the package, before anything reads the old ones.
#include <utility>

#include "app/MyApp.h"
#include "app/config.h"
#include "app/const/Const.h"
#include "app/manager/UpdateManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/requireAll.h"
#include "app/scenes/login_screen.h"
#include "app/session.h"
#include "app/ui/widgets/Com_prompt.h"
#include "core/json.h"
#include "engine/files.h"
#include "engine/http.h"
#include "engine/widgets.h"
#include "native/device.h"
#include "native/downloads.h"

namespace {

// finish() reads the version from this file first and falls back on the one below, which
// download() also names as the local manifest.
constexpr const char* kManifest = "project.manifest";
constexpr const char* kLocalManifest = "res/project.manifest";

// Runs as a chain of callbacks: ask for the version, download, then finish() or a prompt to
// restart. An error at either step ends in failed(), whose button starts again with the question,
// so no step has to resume halfway.
class SceneUpdate : public Scene {
public:
    // The reply handler and the update callbacks capture this scene, so both are dropped before it
    // goes. request_ is still 0 if no question was ever sent.
    ~SceneUpdate() override {
        Http::cancel(request_);
        UpdateManager::clear();
    }

private:
    void init(Node root) override {
        root_ = root;
        LoginScreen::addBackground(root);
        Node page = LoginScreen::addPage(root, "UI_update.csb");
        bar_ = page.get<ProgressBar>("bar_load");
        text_ = page.get<Text>("txt_load");
        tellStart();
        root.after(0, [this] { askVersion(); });
    }

    static void tellStart() {                      // once per start of the program
        static bool told = false;
        // exchange() returns the old value: false the first time, which submits the point, and
        // true whenever the scene is entered again.
        if (!std::exchange(told, true)) game::submitPoint(Const::SUBMIT_LOAD_SOURCE);
    }

    void show(double percent, std::string_view text) {
        bar_.setPercent(static_cast<float>(percent));
        text_.set(text);
    }

    // {"code": 0, "result": {"version": "1.0.7", "url": "https://...", "pictures": "https://..."}}: the newest version, where its
    // files lie, and where the pictures that the package leaves out are fetched from while playing.
    void askVersion() {
        show(0, "正在检查更新…");
        PlatformManager::usePackageInfo();
        std::string url = PlatformManager::getUpdateUrl();
        if (url.empty()) return finish();          // no update service is set up
        request_ = Http::get(url, [this](const Http::Reply& reply) {
            // A failed transfer becomes an empty Value, which is no record, so it takes the same
            // branch as a refusal by the service. Only the text differs: {"code": 5, "message":
            // "closed"} shows "closed", while a lost connection has no message and gets the
            // general one.
            Value answer = reply.ok() ? parseJson(reply.text) : Value();
            Value version = answer["result"];
            if (!version.isRecord() || answer["code"].i() != 0) {
                std::string reason = answer["message"].str();      // as "maintenance until ten"
                return failed(reason.empty() ? "检查更新失败，请检查网络后重试。" : reason);
            }
            G_downLoadUrl = PlatformManager::secured(version["pictures"].str());
            if (G_need_downLoad) CCDownManager::setAddress(G_downLoadUrl);
            download(PlatformManager::secured(version["url"].str()), version["version"].str());
        });
    }

    void download(const std::string& url, const std::string& version) {
        // Each outcome leads on: nothing to do or a success without restart goes to finish(), a
        // success with restart to the prompt, an error to failed(). The optional number that comes
        // with an error is not used.
        UpdateManager::update(
            {.updateName = "update",
             .packageUrl = url,
             .localManifest = kLocalManifest,
             .remoteVersion = version,
             .projectFileName = kManifest,
             .onProgress = [this](double percent, const std::string& text) { show(percent, text); },
             .onSuccess = [this](bool restart) { restart ? askRestart() : finish(); },
             .onAlreadyUpdate = [this] { finish(); },
             .onError = [this](const std::string& text, std::optional<int>) { failed(text); }});
    }

    // A retry asks for the version again and does not reuse the old address, since the service may
    // answer differently by then.
    void failed(const std::string& text) {
        Com_prompt::alertOk(root_, text, [this] { askVersion(); }, "重试");
    }

    // Does not go through finish(), so neither tables nor managers are loaded in this run. Off
    // Android the process just ends, and the player has to start it again.
    void askRestart() {
        auto restartNow = [] { Device::isAndroid() ? PlatformManager::restartApp() : GAMEAPP::endProcess(); };
        Com_prompt::alertOk(root_, "更新完成，重新启动后生效。", restartNow, "重新启动");
    }

    void finish() {
        show(100, "正在进入…");
        root_.after(0, [] {                        // with the last text on the screen
            // value_or() evaluates its argument first, so the second file is read even when the
            // first exists. With neither, "{}" yields no version, and the login page then shows
            // 1.0.0.
            std::string manifest = Files::read(kManifest).value_or(Files::read(kLocalManifest).value_or("{}"));
            G_Version = parseJson(manifest)["version"].str();
            PlatformManager::resetPlatformInfo();
            // Must precede enterLogin(): the login scene reads the message definitions and user
            // settings that are loaded here.
            requireAll();
            GAMEAPP::enterLogin();
        });
    }

    Node root_;
    ProgressBar bar_;
    Text text_;
    Http::Request request_ = 0;
};

}  // namespace

SCENE(SceneUpdate);
