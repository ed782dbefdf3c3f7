/*
 * Opens a photo browser over all pictures of a document when one is tapped, and scrolls the list
 * to the picture last shown. A picture is known by its index in document.images throughout, so
 * webImages, boxOfPicture() and the browser must count alike. clickIndex lasts from the tap until
 * the browser closes.
 */
#include "app/Services/WebPages/Body/BodyPictures.h"

#include "app/Services/WebPages/WebDocument.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/web/UIWebView.h"

BodyPictures::BodyPictures(UIWebView* webView, UIScrollView* list) : webView(webView), list(list) {
    const auto tap = make<UITapGestureRecognizer>(
        this, [this](UIGestureRecognizer& gesture) { showPictures(gesture.locationInView(gesture.view())); });
    // The web view still gets the touch, so that its links go on working.
    tap->cancelsTouchesInView = false;
    tap->setDelegate(this);
    webView->addGestureRecognizer(tap);
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification,
                                             [this](const Notification&) { loadMissedPictures(); });
}

// A picture that is complete but has no natural width has failed. Setting its address anew starts
// another load, and those already loaded are left alone.
void BodyPictures::loadMissedPictures() {
    if (webView)
        webView->stringByEvaluatingJavaScript("for (const picture of document.images)"
                                              "  if (picture.complete && !picture.naturalWidth)"
                                              "    picture.src = picture.src;");
}

void BodyPictures::showPictures(const QPointF& point) {
    // elementFromPoint() counts from the viewport, not from the view's own origin.
    const QPointF place = webView->pointInViewport(point);
    const QString script = "Array.from(document.images).indexOf(document.elementFromPoint(%1, %2))";
    bool isAnswered = false;
    clickIndex =
        webView->stringByEvaluatingJavaScript(script.arg(place.x()).arg(place.y())).toInt(&isAnswered);
    // A tap beside the pictures gives -1, and a missing answer isn't a number.
    if (!isAnswered || clickIndex < 0) return;
    const QRectF box = boxOfPicture(clickIndex);
    if (tallestPicture > 0 && box.height() > tallestPicture) return;

    webImages = WebDocument(*webView).getImgs();
    const auto browser = make<PhotoBrowser>();
    browser->delegate = this;
    browser->imageRect = webView->convertRectToView(box, nullptr);
    browser->imageCount = webImages.size();
    browser->currentImageIndex = clickIndex;
    browser->show();
}

QRectF BodyPictures::boxOfPicture(int index) const {
    // The box is relative to the viewport, so the scroll offset is added: a top of -200 at scrollY
    // 500 lies at 300 in the page.
    const QString script = "(box => [box.left + scrollX, box.top + scrollY, box.width, box.height].join())"
                           "(document.images[%1].getBoundingClientRect())";
    const QStringList box = webView->stringByEvaluatingJavaScript(script.arg(index)).split(',');
    // Parts that are missing from the answer become 0, so no answer makes an empty box.
    return {box.value(0).toDouble(), box.value(1).toDouble(), box.value(2).toDouble(),
            box.value(3).toDouble()};
}

UIImage BodyPictures::photoBrowserPlaceholderImage(PhotoBrowser*, int index) {
    // Just the tapped picture has a placeholder, taken from what the web view already shows.
    return webView && index == clickIndex ? UIImage(webView->pictureOfRect(boxOfPicture(index))) : UIImage();
}

QString BodyPictures::photoBrowserHighQualityImageURL(PhotoBrowser*, int index) {
    return webImages.value(index);
}

void BodyPictures::photoBrowserWillDismiss(PhotoBrowser* browser) {
    constexpr double roomAbove = 64;
    if (!webView || !list || browser->currentImageIndex == clickIndex) return;
    const QRectF box = boxOfPicture(browser->currentImageIndex);
    // A picture at 1000 asks for 936. If the content is 1200 high and the list 700, the offset
    // stops at 500. The lower bound of 0 on lowest keeps the limits of the clamp in order when the
    // content is shorter than the list.
    const double top = std::floor(webView->convertRectToView(box, list).top() - roomAbove);
    const double lowest = std::max(0.0, list->contentSize().height() - list->height());
    list->setContentOffset({0, std::clamp(top, 0.0, lowest)});
    // Must follow the scrolling, which moves the picture's place on the screen.
    browser->imageRect = webView->convertRectToView(box, nullptr);
}

#include "moc_BodyPictures.cpp"
