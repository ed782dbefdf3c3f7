#pragma once

#include "app/Reader/Content/ZQReaderContentViewDelegate.h"
#include "app/Reader/PDF/PDFPageView.h"
#include "app/Reader/Pages/ZQContentScrollView.h"
#include "platform/ui/UIViewController.h"

// The pages of a PDF inside its reader. They count from 0, and share one zoom scale.
class ZQPDFContentController : public UIViewController,
                               public ZQContentScrollViewDatasource,
                               public ZQContentScrollViewDelegate,
                               public ZQPageZoomingDelegate {
    Q_OBJECT
public:
    Ref<ZQReadBook> readBook;
    Weak<ZQPageGestureDelegate> gestureDelegate;
    Weak<ZQReaderContentViewDelegate> contentDelegate;
    Ref<ZQContentScrollView> contentScrollView;

    void loadPageViews(); // opens the book, once; shows no page yet
    void stopDrawing();   // when the pages go out of sight, so that the next book needn't wait
    ZQPdfKernel* pdfKernel() const { return qobject_cast<ZQPdfKernel*>(kernel.get()); }
    int pageCount() const { return pdfKernel() ? kernel->totalPageNumber() : 0; }
    int currentPageNumber() const { return readBook->currentPageNo; }
    PDFPageView* currentPageView() const;

    void gotoProgress(double fraction);
    void gotoPageNumber(int number);
    void reloadPageViews();
    // By one screen while there is more of a zoomed page on that side, else by one page.
    void moveTowards(PageSide side);

    static double zoomScale();
    static void setZoomScale(double scale);
    void zoomAround(const QPointF& pointOfCurrentPage, double scale);

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;

private:
    static std::shared_ptr<OperationQueue> newDrawings();
    Ref<PDFPageView> makePageView(int number);
    void turnPage(PageSide side);
    void letOthersWaitFor(const PDFPageView& page);

    bool contentScrollViewHasPrevPage(ZQContentScrollView*) override;
    bool contentScrollViewHasNextPage(ZQContentScrollView*) override;
    Ref<UIView> contentScrollViewPageViewBeforePage(ZQContentScrollView*, UIView* current) override;
    Ref<UIView> contentScrollViewPageViewAfterPage(ZQContentScrollView*, UIView* current) override;
    void contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* page, bool animated) override;
    void contentScrollViewWillBeginDragging(ZQContentScrollView*) override;
    void shouldZoomPageView(ZQPageView* view, int pageNumber, double scale) override;

    Ref<ZQKernel> kernel;
    const std::shared_ptr<OperationQueue> drawings = newDrawings();
    QSizeF pageSize; // that the pages were made for
};
