#pragma once

#include "app/Reader/Grid/ZQGridViewDelegate.h"
#include "app/Reader/Pages/PageTurnInput.h"
#include "app/Reader/Pages/ZQScrollView.h"

#include <optional>

// A long column or row of cells of any sizes. Only those within a screen of what is in sight are alive. It
// grows and shrinks at both ends without moving what is in sight, and zooms by laying its cells out larger.
class ZQGridView : public UIView, public ZQScrollViewDelegate, public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    enum Direction { Vertical, Horizontal };
    // Where the finger went. Down and right lead to earlier cells.
    enum SlideDirection { NoSlide, SlideDown, SlideUp, SlideRight, SlideLeft };
    static constexpr int NotFound = -1;

    explicit ZQGridView(const QRectF& frame = {});
    ~ZQGridView() override;

    Weak<ZQGridViewDataSource> dataSource;
    Weak<ZQGridViewDelegate> delegate;

    // These three show with reloadData.
    Direction scrollDiection = Vertical;
    double itemSpacing = 0;
    QSizeF estimatedItemSize; // unzoomed; says how far the content reaches across the scrolling

    // Of the last drag. In a row only a pull at an end leaves one; in a column it stays until it is reset.
    SlideDirection slideDirection = NoSlide;
    double slideLength() const; // how far the content has moved with it

    ZQScrollView* scrollView() const { return scroller.get(); }
    void setPagingEnabled(bool enabled) { scroller->setPagingEnabled(enabled); }

    void reloadData();
    Ref<ZQGridViewCell> dequeueReusableCellWithIdentifier(const QString& identifier);
    ZQGridViewCell* cellAtIndex(int index) const { return cells.value(index).get(); } // null unless it lives
    int indexOfCell(const ZQGridViewCell* cell) const;
    QList<ZQGridViewCell*> visibleCells() const; // all that live, in order
    // The one that was just jumped to, or else the one of which most is in sight.
    ZQGridViewCell* visibleCell() const;

    // The data source has changed already.
    void loadFrontData(int count);
    void loadBackData(int count);
    void removeFrontData(int count);
    void removeBackData(int count);
    void reloadCellAtIndex(int index);
    void insertCellAtIndex(int index);
    void removeCellAtIndex(int index, const Ref<CAAnimation>& animation = nullptr);

    // In GridMovement.cpp.
    // In a column, without a share, to its beginning; the last one ends the screen.
    void scrollToCellAtIndex(int index, bool animated, std::optional<double> shareAbove = {});
    double shareAbove(const ZQGridViewCell& cell) const; // how much of it lies above the screen; 0 in a row
    bool scrollToMaxOffset() const;                      // whether it is there
    bool scrollToMinOffset() const;
    bool isFullScreen() const;
    // Whether the content moves. With the flag it also goes to that end of the other direction.
    bool scrollToPrevScreen(bool animated, Direction direction, bool scrollsToBottomOrRight);
    bool scrollToNextScreen(bool animated, Direction direction, bool scrollsToTopOrLeft);
    // A screen up or down, and in a row then to the cell beside. At an end it counts as a pull.
    void step(PageSide side);
    // The end has stopped a drag that moved so far. It goes on to this cell, which has come behind the end.
    void finishStep(int index, double slideLength);

    // In GridZoom.cpp. From 1 to 2.
    bool zoomEnabled = false;
    double zoomScale() const { return scale; }
    void setZoomScale(double zoomScale); // shows with reloadData
    void setZoomScale(double zoomScale, const QPointF& fromPoint);
    bool isZooming() const { return bool(zoomStartCell); }

    bool wheelTurned(const UIWheelEvent& event) override;
    bool keyPressed(QKeyEvent& event) override;

private:
    bool isRow() const { return scrollDiection == Horizontal; }
    double along(const QPointF& point) const { return isRow() ? point.x() : point.y(); }

    void rearrange(const std::function<void()>& change, int keptBefore = NotFound, int keptAfter = NotFound);
    void measureCells();
    QSizeF measureContent() const;
    void layoutCells();
    void removeAndAddCellsIfNecessary();
    void addCell(int index);
    void recycle(const Ref<ZQGridViewCell>& cell);
    void dropCells(int first, int count);

    bool moveTo(const QPointF& offset, bool animated);
    QPointF limited(const QPointF& offset) const;
    void scrollViewTranslation(ZQScrollView*, const QPointF& translation) override;
    void scrollViewDidScroll(UIScrollView*) override;
    void scrollViewWillBeginDragging(UIScrollView*) override;
    void scrollViewWillEndDragging(UIScrollView*, const QPointF& velocity, QPointF& target) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;
    void scrollViewDidEndScrollingAnimation(UIScrollView*) override;

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    void handlePinch();
    void beginZoom(const QPointF& point);
    void zoomToScale(double zoomScale, const QPointF& point);
    QRectF scaledFrame(int index, double ratio, const QPointF& point) const;
    void settleZoom(double zoomScale, const QPointF& point);
    void endZoom();

    const Ref<ZQScrollView> scroller;
    Ref<UIPinchGestureRecognizer> pinch;
    QList<Ref<ZQGridViewCell>> cells; // one for each index; null where none lives
    QList<QRectF> frames;
    QMultiHash<QString, Ref<ZQGridViewCell>> reuseableCells;
    bool isRearranging = false;

    QPointer<ZQGridViewCell> jumpedCell; // until the content moves again
    QPointer<ZQGridViewCell> draggedCell;
    double slideStart = 0;
    PageTurnInput input;

    double scale = 1;
    QPointer<ZQGridViewCell> zoomStartCell;
    QPointF zoomPoint;
};
