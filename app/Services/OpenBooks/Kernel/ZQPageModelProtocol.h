#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/OpenBooks/Kernel/ZQPageMedia.h"
#include "engine/entry/PageInfo.h"

#include <optional>

// A page as the kernels know it. The screens' own page adds to it.
class ZQPageModelProtocol : public Object {
    Q_OBJECT
public:
    // What a drawn page holds; see pageType.
    enum Flag {
        FullScreenPicture = 0x1,
        Cover = 0x2,
        BleedTop = 0x4,
        BleedBottom = 0x8,
        Gallery = 0x10,
        Video = 0x40,
        CodeBlock = 0x80,
        WideTable = 0x100,
        AcrossPagePicture = 0x200,
        AnimatedPicture = 0x400,
        AnswerCovers = 0x1000,
    };

    Ref<ZQOutline> outline; // its chapter
    int pageNumber = -1;    // in the chapter
    int startElementIndex = -1;
    int endElementIndex = -1;        // included
    engine::PicturePart picturePart; // see engine::PageRange
    engine::PageRange elements() const { return {startElementIndex, endElementIndex, {}, picturePart}; }
    int pageType = 0;
    int galleryImageIndex = 0;

    std::optional<ZQGalleryInfo> galleryInfo;
    QList<ZQGifInfo> gifs;
    QList<ZQVideoInfo> videoInfos;
    QList<ZQCoverRectInfo> coverRects;
    QList<ZQInteractiveBlock> interactiveBlocks;
};
