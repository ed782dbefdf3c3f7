#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "platform/ui/UIImage.h"

#include <optional>

class ZQEpubKernel;

// What is to lie over a page's picture, read and decoded where the page is drawn.
struct OverlayContent {
    // Only the covers over answers change from one drawing of a page to the next.
    enum Extent { Everything, OnlyAnswerCovers };
    static OverlayContent load(ZQEpubKernel& kernel, const Ref<ZQOutline>& chapter, int pageNumber,
                               int pageType, Extent extent);

    std::optional<ZQGalleryInfo> gallery;
    QList<ZQGifInfo> gifs;
    QList<UIImage> movingPictures; // one for each of the gifs
    QList<ZQVideoInfo> videos;
    QList<ZQInteractiveBlock> blocks;
    QList<ZQCoverRectInfo> answerCovers;
};
