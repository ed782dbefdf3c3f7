#pragma once

#include "app/Services/OpenBooks/Kernel/ZQClickResult.h"
#include "platform/core/Object.h"

class ContentMedia;
class ZQBookPage;
class ZQEpubContentViewController;
class ZQPageView;
class ZQPicturesViewController;

// What a tap opens on the page of an EPUB: galleries and pictures, footnotes, links, audio and video.
// Points are those of the page.
class ContentTaps : public QObject {
public:
    ContentTaps(ZQEpubContentViewController& content, ContentMedia& media) : content(content), media(media) {}

    void install();
    void watchOverlays(ZQPageView& view); // of a new page

    // They answer whether the tap was theirs.
    bool takesTap(ZQPageView& view, const QPointF& point);
    bool handleClickResult(ZQClickResult click, ZQPageView& view);

private:
    bool turnsPage(const ZQClickResult& click, const ZQBookPage& page, const QPointF& point) const;
    bool followLink(const ZQClickResult& click, const ZQPageView& view);
    void showGallery(ZQPageView& view);
    void showPictures(const Ref<ZQPicturesViewController>& viewer);

    ZQEpubContentViewController& content;
    ContentMedia& media;
};
