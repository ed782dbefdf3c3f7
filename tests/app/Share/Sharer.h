#pragma once

#include "app/Shared/Sharing/ShareInfo.h"
#include "tests/app/support/AppTest.h"

class ZQKXShareView;

// Somebody with something to share.
struct Sharer : AppTest {
    struct Posted {
        QVariantMap fields;
        QImage picture;
    };

    Ref<ShareInfo> record(ContentKind moduleType) const; // about the book 红楼梦
    static void offer(const Ref<ShareInfo>& info);       // over the page on top
    void shareAPassageInTheReader();                     // up to the pop-up
    static ZQKXShareView& showCard(const Ref<ShareInfo>& info);
    static QList<Posted> posts();
};
