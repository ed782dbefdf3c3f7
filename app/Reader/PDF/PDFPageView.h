#pragma once

#include "app/Reader/Pages/ZQPageView.h"
#include "app/Services/OpenBooks/Kernel/ZQPdfKernel.h"
#include "platform/core/OperationQueue.h"

// One page of a PDF: a single picture, in the middle while it is smaller than the view. A zoom stretches the
// picture until a sharp one has been drawn.
class PDFPageView : public ZQPageView {
    Q_OBJECT
public:
    PDFPageView(const QRectF& frame, const Ref<ZQBookPage>& page, ZQPdfKernel* kernel,
                const std::shared_ptr<OperationQueue>& drawings);
    ~PDFPageView() override;

    int number() const { return page()->pageNumber; }
    bool hasImage() const { return bool(contentImageView->image()); }

    // Has the page drawn for the scale, unless it is, or is being, drawn for it.
    void renderAtScale(double scale);
    void renderFirst(); // before the other pages that wait
    void renderAnew();  // behind those that wait
    void cancelRender();
    void saySoIfSlow(); // after a second from now
    Q_SIGNAL void didShowFirstImage();

    // What lies at the point of the content comes as near to the middle as it can.
    void zoomAround(const QPointF& point, double scale);
    void scrollToRightEnd() { scrollTo({contentSize().width(), 0}); }
    void scrollTo(const QPointF& offset, bool animated = false); // within the page

private:
    void showImage(const QImage& image, double scale);
    void placeImage(double scale);

    const std::shared_ptr<OperationQueue> drawings;
    Ref<Operation> render; // the latest
    double renderScale = 0;
};
