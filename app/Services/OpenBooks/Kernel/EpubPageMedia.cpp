/*
 * Fetches what an EPUB page holds besides plain text: galleries, interactive blocks, animated
 * images, videos and answer covers. Each method holds an EngineUse while it asks the engine, then
 * turns the engine's records into the application's own, with rectangles converted by pointRect.
 * Without an outline or the engine the result is empty or false. changeCoverRectState returns
 * nothing, so whoever needs the state of the covers afterwards has to ask getCoverRects again.
 */
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "engine/entry/CEpubInterface.h"

namespace {
engine::CEpubInterface& mediaEngine() { return engine::CEpubInterface::getInstance(); }
}

ZQGalleryInfo ZQEpubKernel::getGalleryInfoWithOutline(const Ref<ZQOutline>& outline, int pageIndex) {
    ZQGalleryInfo gallery;
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return gallery;
    const engine::CEBookParams params = paramsFor(*outline, pageIndex);
    gallery.scrollRect = pointRect(mediaEngine().getGalleryScrollRect(params));
    gallery.pageIndicatorRect = pointRect(mediaEngine().getGalleryIndicatorRect(params));
    gallery.hasText = mediaEngine().hasTextInGallery(params);
    // Twice the screen in both directions: 1170 by 2532 pixels become 2340 by 5064.
    const QSize closeLook = (2 * screenPixelBounds().size()).toSize(); // a tap shows them larger
    for (const engine::GalleryPicture& picture : mediaEngine().getGalleryPictures(params)) {
        const QString file = QString::fromStdString(picture.source);
        // Looked up before the file itself is added. With a.png, b.png, a.png the third finds
        // position 0 and shares that image instead of loading it again, yet gets its own entry, so
        // that images, imageFiles and places stay equally long.
        const qsizetype same = gallery.imageFiles.indexOf(file);
        gallery.images << (same < 0 ? imageWithFilePath(file, closeLook) : gallery.images[same]);
        gallery.imageFiles << file;
        gallery.places << pointRect(picture.place);
    }
    gallery.imageCount = int(gallery.imageFiles.size());
    return gallery;
}

bool ZQEpubKernel::hasTextInGallery(const Ref<ZQOutline>& outline, int pageIndex, int galleryImage) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return false;
    // Params of its own, so the chosen picture holds for this question only.
    engine::CEBookParams params = paramsFor(*outline, pageIndex);
    params.setGalleryImageIndex(galleryImage);
    return mediaEngine().hasTextInGallery(params);
}

QList<ZQInteractiveBlock> ZQEpubKernel::getInteractiveBlocksWithOutline(const Ref<ZQOutline>& outline,
                                                                        int pageIndex) {
    QList<ZQInteractiveBlock> blocks;
    const EngineUse use = outline ? useEngine() : EngineUse();
    std::vector<engine::InteractiveBlock> found;
    if (use) mediaEngine().getInteractiveBlocks(paramsFor(*outline, pageIndex), found);
    // Keeps the engine's order, as renderInteractiveBlockWithOutline names a block by its index.
    for (const engine::InteractiveBlock& block : found)
        blocks << ZQInteractiveBlock{pointRect(block.icon), block.kind};
    return blocks;
}

QImage ZQEpubKernel::renderInteractiveBlockWithOutline(const Ref<ZQOutline>& outline, int pageIndex,
                                                       int blockIndex) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    engine::RenderedBitmap bitmap;
    // Zero means success here; any other result gives a null image.
    if (!use || mediaEngine().renderInteractiveBlock(paramsFor(*outline, pageIndex), blockIndex, bitmap) != 0)
        return {};
    return createImageFromPixels(bitmap);
}

QList<ZQGifInfo> ZQEpubKernel::getGifInfosWithOutline(const Ref<ZQOutline>& outline, int pageIndex) {
    QList<ZQGifInfo> gifs;
    const EngineUse use = outline ? useEngine() : EngineUse();
    std::vector<engine::AnimatedImageRecord> found;
    if (use) mediaEngine().getGifInfos(paramsFor(*outline, pageIndex), found);
    for (const engine::AnimatedImageRecord& gif : found) {
        // New for each image, so that a file which yields no data can't show the bytes of the one
        // before. Zero bytes within the data survive, as the conversion goes by length.
        std::string data;
        mediaEngine().readResourceData(gif.path, data);
        gifs << ZQGifInfo{pointRect(gif.rect), QString::fromStdString(gif.path),
                          QByteArray::fromStdString(data)};
    }
    return gifs;
}

QList<ZQVideoInfo> ZQEpubKernel::getVideoInfo(const Ref<ZQOutline>& outline, int pageIndex) {
    QList<ZQVideoInfo> videos;
    const EngineUse use = outline ? useEngine() : EngineUse();
    std::vector<engine::VideoRecord> found;
    if (use) mediaEngine().getVideoInfos(paramsFor(*outline, pageIndex), found);
    for (const engine::VideoRecord& video : found) {
        // The engine's flags come in the order controls, autoplay, loop, while ZQVideoInfo has
        // loop before autoplay; the names keep the two from being swapped.
        const auto [hasControls, isAutoPlay, isLoop] = video.flags;
        videos << ZQVideoInfo{.videoRect = pointRect(video.rect),
                              .index = video.elementIndex,
                              .isControl = hasControls,
                              .isLoop = isLoop,
                              .isAutoPlay = isAutoPlay,
                              .videoFile = QString::fromStdString(video.source),
                              .postImage = QString::fromStdString(video.secondSource)};
    }
    return videos;
}

QList<ZQCoverRectInfo> ZQEpubKernel::getCoverRects(const Ref<ZQOutline>& outline, int pageIndex) {
    QList<ZQCoverRectInfo> covers;
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return covers;
    for (const engine::AnswerCover& cover : mediaEngine().getCoverRects(paramsFor(*outline, pageIndex))) {
        // Keeps the lower 24 bits of the colour: 0x80ffcc00 becomes 0xffcc00.
        ZQCoverRectInfo info{.isCovered = cover.shown, .rgbColor = cover.colour & 0xffffff};
        // A cover of several rectangles stays one entry, so that positions in the list match the
        // engine's.
        for (const engine::Rect& rect : cover.rects)
            info.coverRects << pointRect(rect);
        covers << info;
    }
    return covers;
}

void ZQEpubKernel::changeCoverRectState(const Ref<ZQOutline>& outline, int pageIndex, int coverIndex) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (use) mediaEngine().changeCoverRectState(paramsFor(*outline, pageIndex), coverIndex);
}
