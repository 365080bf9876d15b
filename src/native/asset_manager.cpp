/*
 * Finds out whether the operator's version differs from the one in force, fetches the files that
 * differ and puts them in place. checkUpdate() settles which manifest is in force and asks for the
 * remote one; update() then compares the two and starts the downloads into a staging folder. Each
 * download ends in ended(), and the last one to do so posts finish(), which copies everything to
 * the storage folder. Outcomes reach the listener as events, and steps put off with later() are
 * dropped once the manager is gone.
 */
#include "native/asset_manager.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include "core/json.h"
#include "core/value.h"
#include "engine/codes.h"
#include "engine/files.h"
#include "engine/scheduler.h"

namespace {

// 256 MiB, the limit handed to gunzip for a single file.
constexpr size_t kMaxUnpacked = 256u << 20;

// One bad row rejects the whole manifest. So does a missing version, and finish() relies on that
// when it leaves an empty manifest while it copies.
std::optional<Manifest> parse(const std::string& text) {
    Value json = parseJson(text);
    Manifest manifest{json["version"].str(), bool(json["restart"]), {}};
    for (const auto& [key, row] : json["assets"].fields()) {
        std::string path(key.text());
        Manifest::Asset asset{row["digest"].str(), row["size"].i64(), bool(row["compressed"])};
        // The key becomes a path below the staging and storage folders, so it must not lead out of
        // them.
        if (!Files::safeRelative(path) || asset.digest.empty()) return {};
        manifest.assets[path] = asset;
    }
    if (manifest.version.empty()) return {};
    return manifest;
}

std::optional<Manifest> readManifest(const std::string& file) {
    auto text = Files::read(file);
    return text ? parse(*text) : std::nullopt;
}

// "1.0.10" is newer than "1.0.9".
bool isNewer(const std::string& version, const std::string& than) {
    // Goes part by part; a version that has run out counts as 0, so "1.0" and "1.0.0" are equal
    // and neither is newer. Any single character after a number is skipped as the separator, which
    // also keeps the loop moving on text without digits.
    const char *a = version.c_str(), *b = than.c_str();
    while (*a || *b) {
        char *endA, *endB;
        long numberA = std::strtol(a, &endA, 10);
        long numberB = std::strtol(b, &endB, 10);
        if (numberA != numberB) return numberA > numberB;
        a = *endA ? endA + 1 : endA;
        b = *endB ? endB + 1 : endB;
    }
    return false;
}

// Files that are as in the package do not lie in the folder of the updates.
bool isWhole(const Manifest& updated, const Manifest& package, const std::string& folder) {
    return std::ranges::all_of(updated.assets, [&](const auto& entry) {
        const auto& [path, asset] = entry;
        const auto shipped = package.assets.find(path);
        if (shipped != package.assets.end() && shipped->second.digest == asset.digest) return true;
        std::error_code error;
        const auto size = std::filesystem::file_size(folder + path, error);
        // Only sizes are compared, which spares hashing every file at each start. The size of a
        // compressed asset is that of its gzip, so for the unpacked file one byte has to do.
        return !error && std::cmp_greater_equal(size, asset.compressed ? 1 : asset.size);
    });
}

}  // namespace

std::shared_ptr<AssetManager> AssetManager::create(std::string packageUrl, const std::string& localManifest, const std::string& storage,
                                                   std::string remoteVersion, std::string projectFileName) {
    std::shared_ptr<AssetManager> manager(new AssetManager);
    if (!packageUrl.empty() && packageUrl.back() != '/') packageUrl += '/';
    manager->packageUrl_ = std::move(packageUrl);
    manager->storage_ = storage + "/";
    // Beside the storage folder and not inside it, "update_new/" next to "update/", so dropping an
    // old update leaves files fetched so far alone.
    manager->staging_ = storage + "_new/";
    manager->remoteVersion_ = std::move(remoteVersion);
    manager->projectFileName_ = std::move(projectFileName);

    manager->local_ = readManifest(std::filesystem::path(Files::packagePath()) / localManifest);
    return manager;
}

// The callbacks hold a bare pointer to this manager and must not run after it.
AssetManager::~AssetManager() {
    Http::cancel(manifestRequest_);
    for (const Wanted& wanted : wanted_) Http::cancel(wanted.request);
}

// Runs the step after the present call has returned, and holds the manager while it runs. It needs
// a shared_ptr owner, which create() provides.
void AssetManager::later(std::function<void(AssetManager&)> step) {
    Scheduler::post([weak = weak_from_this(), step = std::move(step)] {
        if (auto self = weak.lock()) step(*self);
    });
}

// The listener may let go of this manager.
void AssetManager::tell(AssetEvent event) {
    // The copy keeps the function alive even if the listener sets another one or destroys the
    // manager during the call.
    if (auto listener = listener_) listener(event);
}

void AssetManager::checkUpdate() {
    if (!local_) return later([](AssetManager& self) { self.tell(AssetEvent::noLocalManifest); });
    if (!lock_.take(Files::writablePath() + projectFileName_))
        return later(&AssetManager::checkUpdate);           // another client is updating these files
    Files::purgeCache();                           // or has just done so
    // Has to be noted before readEarlierUpdate() may replace local_ with an update.
    packageVersion_ = local_->version;
    readEarlierUpdate();
    // With package 1.0.5 and update 1.0.7 in force, a remote 1.0.7 ends here, 1.0.5 drops the
    // update, and 1.0.6 or an empty version goes on to ask for the manifest.
    const bool isInForce = remoteVersion_ == local_->version;
    const bool isPackage = !remoteVersion_.empty() && !isNewer(remoteVersion_, packageVersion_);
    if (isPackage && !isInForce) Files::removeFolder(storage_);            // the operator took all updates back
    if (isPackage || isInForce) return later([](AssetManager& self) { self.tell(AssetEvent::alreadyUpToDate); });
    manifestRequest_ = Http::get(packageUrl_ + projectFileName_, [this](const Http::Reply& reply) { manifestArrived(reply); });
}

// It counts as long as it is whole and no newer package was installed over it.
void AssetManager::readEarlierUpdate() {
    auto updated = readManifest(Files::writablePath() + storage_ + projectFileName_);
    const bool counts = updated && !isNewer(packageVersion_, updated->version) &&
                        isWhole(*updated, *local_, Files::writablePath() + storage_);
    // Only now may local_ change: the checks above compare with the package's own manifest.
    if (counts) local_ = std::move(updated);
    else Files::removeFolder(storage_);
}

void AssetManager::manifestArrived(const Http::Reply& reply) {
    if (!reply.ok()) return tell(AssetEvent::manifestDownloadFailed);
    remote_ = parse(reply.text);
    remoteText_ = reply.text;
    if (!remote_) return tell(AssetEvent::manifestParseFailed);
    // A step back from 1.0.7 to 1.0.6 also counts as new, as long as it is newer than the package.
    const bool isOther = remote_->version != local_->version && isNewer(remote_->version, packageVersion_);
    tell(isOther ? AssetEvent::newVersionFound : AssetEvent::alreadyUpToDate);
}

void AssetManager::update() {
    // Nothing to do before a manifest has arrived, and a second call must not queue the files
    // twice.
    if (!remote_ || !wanted_.empty()) return;
    for (const auto& [path, asset] : remote_->assets) {
        auto known = local_->assets.find(path);
        if (known != local_->assets.end() && known->second.digest == asset.digest) continue;
        wanted_.push_back({path, asset});
        totalBytes_ += asset.size;
    }
    waiting_ = totalFiles();
    // Nothing to fetch, but the new manifest still has to be written and dropped files removed.
    if (!waiting_) return later(&AssetManager::finish);
    // Only once the list is complete: fetch() hands out references to its elements, which a
    // growing vector would invalidate.
    for (Wanted& wanted : wanted_) fetch(wanted);
    later(&AssetManager::watchProgress);
}

void AssetManager::fetch(Wanted& wanted) {
    const auto& [digest, size, compressed] = wanted.asset;
    std::string target = staging_ + wanted.path + (compressed ? ".gz" : "");
    auto earlier = Files::read(Files::writablePath() + target);   // of an update that was broken off
    // Put off, because the listener may let go of the manager while update() is still looping.
    if (earlier && hasDigest(*earlier, digest)) return later([&wanted](AssetManager& self) { self.ended(wanted, true); });
    wanted.request = Http::download(packageUrl_ + percentEncode(wanted.path, "/"), target, digest, [this, &wanted](bool ok) {
        ended(wanted, ok);
    });
}

void AssetManager::ended(Wanted& wanted, bool fetched) {
    // Keeps the manager alive through both calls of the listener.
    auto self = shared_from_this();
    wanted.ended = true;
    --waiting_;
    bool good = fetched && (!wanted.asset.compressed || unpack(wanted));
    if (!good) ++failed_;
    tell(good ? AssetEvent::assetUpdated : AssetEvent::errorUpdating);
    tell(AssetEvent::progress);
    if (!waiting_) later(&AssetManager::finish);
}

bool AssetManager::unpack(const Wanted& wanted) {
    std::string target = staging_ + wanted.path;
    // The ".gz" stays in staging, where fetch() finds it again if the update breaks off. A failed
    // write does not set unpackFailed_ and so ends as updateFailed.
    auto content = gunzip(Files::read(Files::writablePath() + target + ".gz").value_or(""), kMaxUnpacked);
    if (!content) unpackFailed_ = true;
    return content && Files::write(target, *content);
}

double AssetManager::percent() const {
    // Without any sizes the files are counted: 1 of 4 waiting gives 75. Otherwise bytes count, and
    // no file counts for more than its stated size: 150 of 300 and a finished 100 make 62.5.
    if (!totalBytes_) return wanted_.empty() ? 100 : 100.0 * (totalFiles() - waiting_) / totalFiles();
    int64_t done = 0;
    for (const Wanted& wanted : wanted_)
        done += wanted.ended ? wanted.asset.size : std::min(wanted.asset.size, static_cast<int64_t>(Http::received(wanted.request)));
    return 100.0 * static_cast<double>(done) / static_cast<double>(totalBytes_);
}

void AssetManager::watchProgress() {
    if (!waiting_) return;
    int now = static_cast<int>(percent());
    if (now != toldPercent_) tell(AssetEvent::progress);
    toldPercent_ = now;
    later(&AssetManager::watchProgress);
}

void AssetManager::finish() {
    // Staging is kept, so the next try fetches only what is missing.
    if (failed_) return tell(unpackFailed_ ? AssetEvent::decompressFailed : AssetEvent::updateFailed);
    // Without a manifest the folder is dropped at the next try, so that a move that breaks off leaves no mixture behind.
    bool moved = Files::write(storage_ + projectFileName_, "") && std::all_of(wanted_.begin(), wanted_.end(), [&](const Wanted& wanted) {
        auto content = Files::read(Files::writablePath() + staging_ + wanted.path);
        return content && Files::write(storage_ + wanted.path, *content);
    });
    std::error_code isGone;
    for (const auto& [path, asset] : local_->assets)   // what the operator took back must not hide the package's
        if (!remote_->assets.contains(path)) std::filesystem::remove(Files::writablePath() + storage_ + path, isGone);
    // The true manifest goes last, as it is what makes the folder count. Should this fail, the
    // empty one stays and readEarlierUpdate() clears the folder.
    if (!moved || !Files::write(storage_ + projectFileName_, remoteText_)) return tell(AssetEvent::updateFailed);
    Files::removeFolder(staging_);
    tell(AssetEvent::updateFinished);
}
