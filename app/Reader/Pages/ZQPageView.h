#pragma once

#include "app/Reader/Marks/ZQPullToAddBookMarkView.h"
#include "app/Reader/Overlays/PageOverlays.h"
#include "app/Reader/Pages/ZQBatteryView.h"
#include "app/Reader/Pages/ZQPageGestureDelegate.h"
#include "app/Reader/Pages/ZQPageViewProtocol.h"
#include "app/Reader/Pages/ZQTimeLabel.h"
#include "app/Reader/Selection/SelectionMaskView.h"
#include "app/Reader/Selection/ZQSelectionHandler.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UIScrollView.h"

class ZQPageView;

class ZQPageZoomingDelegate {
public:
    virtual ~ZQPageZoomingDelegate() = default;
    // A pinch has ended: the page should be drawn for this scale.
    virtual void shouldZoomPageView(ZQPageView* view, int pageNumber, double scale) = 0;
};

// One page of a book: the picture that the kernel has drawn and, where the text reflows, the running header,
// the footer and the bookmark's ribbon. It shows its waiting view until it is told otherwise.
class ZQPageView : public UIScrollView, public ZQPageViewProtocol, public UIScrollViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIImageView>, contentImageView)
    // Null on a page of fixed layout.
    FIELD(Ref<UILabel>, chapterNameLabel)
    FIELD(Ref<UILabel>, pageNumLabel)
    FIELD(Ref<ZQTimeLabel>, timeLabel)
    FIELD(Ref<ZQBatteryView>, batteryView)
    FIELD(Ref<UIImageView>, bookMarkIconView)
    FIELD(Ref<ZQPullToAddBookMarkView>, pullStrip)
public:
    enum Type { FixedLayout = 0, Reflowable = 1 };
    static constexpr int contentImageTag = 101;

    explicit ZQPageView(const QRectF& frame = {}, Type type = FixedLayout);

    QPointer<ZQKernel> kernel;
    Weak<ZQPageGestureDelegate> gestureDelegate;
    Weak<ZQPageZoomingDelegate> zoomingDelegate;

    Type pageViewType() const { return type; }
    ZQBookPage* page() const override { return page_.get(); }
    void setPage(const Ref<ZQBookPage>& page) override { page_ = page; }
    bool isNightMode() const { return nightMode; }
    void setIsNightMode(bool isNightMode) override { nightMode = isNightMode; }
    bool isSameOutlineWithPageView(const ZQPageView* other) const;
    ZQPageView* touchedViewAtPoint(const QPointF&) { return this; }

    UIView* waitingView();
    void showWaitingView() override;
    void hideWaitingView() override;

    bool isBookmarkIconViewHidden() const;
    void setBookmarkIconViewHidden(bool hidden, bool animated);

    PageOverlays overlays{*this};

    // What marks the text of a page that reflows; in PageMarking.cpp. Ranges are elements of the chapter,
    // both ends included, and may reach beyond the page.
    Ref<SelectionMaskView> selectionMaskView;
    Ref<ZQSelectionHandler> selectionHandler;
    QList<QRectF> rectsOfElements(qint64 from, qint64 to) const;
    void reloadNotesData();
    void refreshSearchResultShowing(); // those of the page
    void clearSearchResultShowing();
    void highlightContent(qint64 from, qint64 to);
    void cancelHighlightContent();
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;

    void layoutSubviews() override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    bool wheelTurned(const UIWheelEvent& event) override;
    UIView* viewForZoomingInScrollView(UIScrollView*) override { return contentImageView.get(); }
    void scrollViewDidEndZooming(UIScrollView*, UIView*, double scale) override;

private:
    void addContentImageView();
    void addHeaderAndFooter();
    void addSelectionMask();
    void setSpinning(bool spins);

    Type type;
    Ref<ZQBookPage> page_;
    Ref<UIView> waitingView_;
    bool nightMode = false;
};
