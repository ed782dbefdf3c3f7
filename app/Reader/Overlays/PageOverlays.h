#pragma once

#include "app/Reader/Overlays/ZQAnswerCoverList.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/UIScrollView.h"

class ZQEpubKernel;
class ZQPageView;
struct OverlayContent;

// The live views over the picture of an EPUB's page: a gallery, moving pictures, the covers of videos and of
// answers, and the buttons of blocks that are too large for the page. What they show is kept in the page.
class PageOverlays : public QObject, public UIScrollViewDelegate {
    Q_OBJECT
public:
    explicit PageOverlays(ZQPageView& view) : view(view) {}

    Ref<UIScrollView> galleryScrollView; // null without a gallery, like the next one
    Ref<UIPageControl> galleryPageControl;
    ZQAnswerCoverList answerCovers;

    void show(const OverlayContent& content); // after each drawing; nothing is added twice
    void setGalleryImageIndex(int index);
    // Covers or uncovers the answer at this point, and tells its index; -1 when there is none.
    int indexPointInPage(const QPointF& point);

    Q_SIGNAL void pageNeedsDrawing();
    Q_SIGNAL void showInteractiveBlockContent(const UIImage& picture, const QRectF& fromRect);

    void scrollViewWillBeginDragging(UIScrollView*) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;

private:
    void layoutGallery(const ZQGalleryInfo& gallery);
    void resetGalleryPageControlStyle();
    void layoutGifs(const OverlayContent& content);
    UIImage picturesAtRest(const OverlayContent& content) const;
    void layoutVideoCover(const OverlayContent& content);
    void layoutInteractiveBlocks(const QList<ZQInteractiveBlock>& blocks);
    void interactiveBlockBtnClicked(UIControl* button);
    void addPicture(const UIImage& picture, const QRectF& frame);
    ZQEpubKernel* kernel() const;

    ZQPageView& view;
};
