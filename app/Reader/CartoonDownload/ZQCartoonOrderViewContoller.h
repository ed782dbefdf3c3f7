#pragma once

#include "app/Reader/Buying/ZQNovelOrderViewController.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadManager.h"

// The order page for a comic, whose chapter is bought and fetched by the comic's download manager.
class ZQCartoonOrderViewContoller : public ZQNovelOrderViewController {
public:
    explicit ZQCartoonOrderViewContoller(const Ref<ZQCartoonDownloadManager>& manager)
        : cartoonDownloadManager(manager) {}

private:
    AsyncTask<> buyByChapter(quint64 price) override {
        return cartoonDownloadManager->downloadChapter(chapterToBuy, price);
    }

    const Ref<ZQCartoonDownloadManager> cartoonDownloadManager;
};
