// A window that is opened with {pre = {name, tab}} opens that one again when it closes.
//
//     void onOpen(const Value& args) override { wayBack_ = WayBack(args); }
//     void onClose(bool byDispose) override { wayBack_.follow(byDispose); }
#pragma once
#include "app/manager/layers/LayerManager.h"

class WayBack {
public:
    WayBack() = default;
    explicit WayBack(const Value& args) : pre_(args.isRecord() ? args["pre"] : Value()) {}

    void follow(bool byDispose) const {
        if (!byDispose && pre_["name"]) LayerManager::open(pre_["name"].str(), {{"tab", pre_["tab"]}});
    }

private:
    Value pre_;
};
