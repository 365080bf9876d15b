// Brings the files of the package to the version that the operator names, before the login; it may also be an earlier one than
// the last. A manifest lists every file with its digest:
//
//   {"version": "1.0.7", "restart": true, "assets": {
//       "src/app/data/GameItem.json": {"digest": "0a1b...", "size": 81234},
//       "res/map/10.json": {"digest": "2c3d...", "size": 9000, "compressed": true}}}
//
// The digest is the MD5 or SHA-256 of what is fetched; a "compressed" file is fetched as gzip. "restart" says
// that the client has to start anew before it can use the files. They take effect together, once all are there.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/files.h"
#include "engine/http.h"

enum class AssetEvent {
    noLocalManifest,
    manifestDownloadFailed,
    manifestParseFailed,
    newVersionFound,
    alreadyUpToDate,
    progress,
    assetUpdated,
    errorUpdating,
    updateFinished,
    updateFailed,
    decompressFailed,
};

struct Manifest {
    struct Asset { std::string digest; int64_t size = 0; bool compressed = false; };
    std::string version;
    bool restart = false;
    std::map<std::string, Asset> assets;
};

class AssetManager : public std::enable_shared_from_this<AssetManager> {
public:
    // "storage" is a folder inside the writable one. An empty "remoteVersion" means that the manifest tells it.
    static std::shared_ptr<AssetManager> create(std::string packageUrl, const std::string& localManifest, const std::string& storage,
                                                std::string remoteVersion, std::string projectFileName);
    ~AssetManager();                               // ends what is under way

    bool isManifestLoaded() const { return local_.has_value(); }
    void setListener(std::function<void(AssetEvent)> listener) { listener_ = std::move(listener); }   // called between frames
    void checkUpdate();                            // ends in newVersionFound, alreadyUpToDate or an error
    void update();                                 // fetches what differs

    int totalFiles() const { return static_cast<int>(wanted_.size()); }
    int waitingFiles() const { return waiting_; }
    int64_t totalBytes() const { return totalBytes_; }
    double percent() const;
    bool needsRestart() const { return remote_ && remote_->restart; }

private:
    struct Wanted { std::string path; Manifest::Asset asset; Http::Request request = 0; bool ended = false; };

    AssetManager() = default;
    void later(std::function<void(AssetManager&)> step);
    void tell(AssetEvent event);
    void readEarlierUpdate();
    void manifestArrived(const Http::Reply& reply);
    void fetch(Wanted& wanted);
    void ended(Wanted& wanted, bool fetched);
    bool unpack(const Wanted& wanted);
    void watchProgress();
    void finish();

    Files::Lock lock_;
    std::string packageUrl_, storage_, staging_, packageVersion_, remoteVersion_, projectFileName_, remoteText_;
    std::optional<Manifest> local_, remote_;
    std::function<void(AssetEvent)> listener_;
    Http::Request manifestRequest_ = 0;
    std::vector<Wanted> wanted_;
    int waiting_ = 0, failed_ = 0, toldPercent_ = 0;
    int64_t totalBytes_ = 0;
    bool unpackFailed_ = false;
};
