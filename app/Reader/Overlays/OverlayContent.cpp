/*
 * Reads from the kernel what a page needs over its picture, choosing the calls by the bits of
 * pageType. Answer covers come first, because a reading of covers alone ends right after them. The
 * animated pictures are decoded here too, so that the views are given finished images.
 */
#include "app/Reader/Overlays/OverlayContent.h"

#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"

OverlayContent OverlayContent::load(ZQEpubKernel& kernel, const Ref<ZQOutline>& chapter, int pageNumber,
                                    int pageType, Extent extent) {
    using Page = ZQPageModelProtocol;
    OverlayContent content;
    if (pageType & Page::AnswerCovers) content.answerCovers = kernel.getCoverRects(chapter, pageNumber);
    if (extent == OnlyAnswerCovers) return content;

    // Of gallery, animated pictures and blocks only the first that matches is read, in this order;
    // videos are asked for separately.
    if (pageType & Page::Gallery) {
        const ZQGalleryInfo gallery = kernel.getGalleryInfoWithOutline(chapter, pageNumber);
        // A gallery without images stays unset, so no empty scroll view is laid out for it.
        if (gallery.imageCount > 0) content.gallery = gallery;
    } else if (pageType & Page::AnimatedPicture) {
        content.gifs = kernel.getGifInfosWithOutline(chapter, pageNumber);
    } else if (pageType & (Page::CodeBlock | Page::WideTable)) {
        content.blocks = kernel.getInteractiveBlocksWithOutline(chapter, pageNumber);
    }
    if (pageType & Page::Video) content.videos = kernel.getVideoInfo(chapter, pageNumber);

    for (const ZQGifInfo& gif : content.gifs)
        content.movingPictures << UIImage::imageWithData(gif.gifData);
    return content;
}
