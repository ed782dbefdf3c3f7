/*
 * Adds subviews to a page view from an OverlayContent and keeps the state of the gallery and the
 * answers up to date. show runs after each drawing and uses the lists kept in the page to tell
 * what has been laid out already; only the colours of the page dots and the answer covers are
 * renewed each time. Swipes and touches change the page or the kernel, and where the picture
 * itself is affected, pageNeedsDrawing asks for another drawing, which leads back to show.
 */
#include "app/Reader/Overlays/PageOverlays.h"

#include "app/Reader/Notifications.h"
#include "app/Reader/Overlays/OverlayContent.h"
#include "app/Reader/Overlays/ZQGalleryScrollView.h"
#include "app/Reader/Pages/ZQPageView.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/drawing/ContentPlace.h"
#include "platform/ui/photos/PhotoAlbum.h"

// Null when the view has no kernel or one of another type, so callers have to check.
ZQEpubKernel* PageOverlays::kernel() const { return qobject_cast<ZQEpubKernel*>(view.kernel.data()); }

void PageOverlays::show(const OverlayContent& content) {
    ZQBookPage& page = *view.page();
    // After a drawing that read only the covers, the other parts of content are empty, and these
    // calls then add no views.
    if (content.gallery && !page.galleryInfo) layoutGallery(*content.gallery);
    if (galleryPageControl) resetGalleryPageControlStyle();
    if (page.gifs.isEmpty()) layoutGifs(content);
    if (page.videoInfos.isEmpty()) layoutVideoCover(content);
    if (page.interactiveBlocks.isEmpty()) layoutInteractiveBlocks(content.blocks);
    // An empty list doesn't replace the covers that the page already knows.
    if (!content.answerCovers.isEmpty()) page.coverRects = content.answerCovers;
    answerCovers.layOut(content.answerCovers, view);
}

void PageOverlays::layoutGallery(const ZQGalleryInfo& gallery) {
    view.page()->galleryInfo = gallery;
    galleryScrollView = make<ZQGalleryScrollView>(gallery);
    galleryScrollView->setDelegate(this);
    view.addSubview(galleryScrollView);

    galleryPageControl = make<UIPageControl>(gallery.pageIndicatorRect);
    galleryPageControl->setNumberOfPages(gallery.imageCount);
    // The dots only display the index; a touch on them mustn't change it without the scroll view.
    galleryPageControl->setUserInteractionEnabled(false);
    view.addSubview(galleryPageControl);
}

void PageOverlays::resetGalleryPageControlStyle() {
    galleryPageControl->setPageIndicatorTintColor(QColor(170, 170, 170));
    galleryPageControl->setCurrentPageIndicatorTintColor(view.isNightMode() ? Qt::white : Qt::black);
}

void PageOverlays::setGalleryImageIndex(int index) {
    ZQBookPage& page = *view.page();
    // The new index is stored within the test itself, and only if the page has a gallery.
    // Returning on an equal index spares a drawing when a swipe falls back to the same picture.
    if (!page.galleryInfo || std::exchange(page.galleryImageIndex, index) == index) return;
    galleryPageControl->setCurrentPage(index);
    // Picture 2 in a gallery 300 wide is at offset 600. After a swipe the view is there already;
    // the line matters when the index is set from outside.
    galleryScrollView->setContentOffset({index * galleryScrollView->width(), 0}, false);
    if (page.galleryInfo->hasText) emit pageNeedsDrawing(); // the captions are part of its picture
}

void PageOverlays::scrollViewWillBeginDragging(UIScrollView*) {
    NotificationCenter::shared().post(ZQNotificationClearSelection);
}

void PageOverlays::scrollViewDidEndDragging(UIScrollView* gallery, bool willDecelerate) {
    // A drag that stops dead has no deceleration to end, so the index is taken here instead.
    if (!willDecelerate) scrollViewDidEndDecelerating(gallery);
}

void PageOverlays::scrollViewDidEndDecelerating(UIScrollView* gallery) {
    // Rounding picks the nearest picture: an offset of 590 at a width of 300 gives 2.
    setGalleryImageIndex(qRound(gallery->contentOffset().x() / gallery->width()));
}

void PageOverlays::addPicture(const UIImage& picture, const QRectF& frame) {
    const auto pictureView = make<UIImageView>(frame);
    pictureView->setContentMode(UIView::ScaleAspectFit);
    pictureView->setImage(picture);
    view.addSubview(pictureView);
}

void PageOverlays::layoutGifs(const OverlayContent& content) {
    constexpr int mostMoving = 200; // thousands would keep the phone busy for as long as they are seen
    view.page()->gifs = content.gifs;
    // Above the limit a single view as large as the page holds the first look of all the pictures;
    // exactly 200 still get views of their own.
    if (content.gifs.size() > mostMoving) return addPicture(picturesAtRest(content), view.bounds());
    for (int i = 0; i < content.gifs.size(); ++i)
        addPicture(content.movingPictures[i], content.gifs[i].gifRect);
}

UIImage PageOverlays::picturesAtRest(const OverlayContent& content) const {
    return UIImage::draw(view.bounds().size(), [&](QPainter& painter) {
        for (int i = 0; i < content.gifs.size(); ++i) {
            const UIImage& picture = content.movingPictures[i];
            // Fits each picture into its rectangle with its proportions kept, as the image views
            // of addPicture do.
            picture.drawInRect(painter,
                               contentPlace(picture.size(), content.gifs[i].gifRect, UIView::ScaleAspectFit));
        }
    });
}

// The sign that it plays. A poster is part of the page's picture.
void PageOverlays::layoutVideoCover(const OverlayContent& content) {
    view.page()->videoInfos = content.videos;
    for (const ZQVideoInfo& video : content.videos) {
        // Leaves the middle third each way: a video of 300 by 180 gets a sign of 100 by 60, at
        // 100, 60 from its corner.
        const double across = video.videoRect.width() / 3, down = video.videoRect.height() / 3;
        addPicture(UIImage::imageNamed("read_video_start_bg"),
                   video.videoRect.adjusted(across, down, -across, -down));
    }
}

void PageOverlays::layoutInteractiveBlocks(const QList<ZQInteractiveBlock>& blocks) {
    view.page()->interactiveBlocks = blocks;
    for (int i = 0; i < blocks.size(); ++i) {
        const auto button = make<UIButton>();
        button->setFrame(blocks[i].iconRect);
        button->setImage(UIImage::imageNamed("interactive_block"));
        button->accessibilityLabel = "展开";
        // The tag carries the block's place in the list to interactiveBlockBtnClicked, which hands
        // it to the kernel.
        button->setTag(i);
        button->addTarget(this, &PageOverlays::interactiveBlockBtnClicked, UIControl::TouchUpInside);
        view.addSubview(button);
    }
}

void PageOverlays::interactiveBlockBtnClicked(UIControl* button) {
    if (!kernel()) return;
    const ZQBookPage& page = *view.page();
    const QImage block =
        kernel()->renderInteractiveBlockWithOutline(page.outline, page.pageNumber, button->tag());
    // A block that couldn't be rendered is neither put in the album nor shown.
    if (block.isNull()) return;
    const UIImage picture(block, UIImage::screenScale);
    PhotoAlbum::save(picture);
    emit showInteractiveBlockContent(picture, button->frame());
}

int PageOverlays::indexPointInPage(const QPointF& point) {
    // Without an EPUB kernel there is nothing that could change a cover, so a touch counts as
    // beside them all.
    const int index = kernel() ? answerCovers.indexAt(point) : -1;
    if (index < 0) return index;
    // Only the kernel's state changes here. The bar itself appears or vanishes when the next
    // drawing brings the covers to layOut.
    kernel()->changeCoverRectState(view.page()->outline, view.page()->pageNumber, index);
    emit pageNeedsDrawing();
    return index;
}

#include "moc_PageOverlays.cpp"
