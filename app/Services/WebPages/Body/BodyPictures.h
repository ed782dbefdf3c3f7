#pragma once

#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/photos/PhotoBrowser.h"

class UIWebView;

// Opens the pictures of a body at a tap on one of them, and asks again for those that were missed for want of
// a network. The web view stands at its full height in a list, which is scrolled to the picture at which the
// browser is closed. Its page keeps this object.
class BodyPictures : public Object, public PhotoBrowserDelegate, public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    BodyPictures(UIWebView* webView, UIScrollView* list);

    double tallestPicture = 2048; // that opens; 0: any

private:
    void showPictures(const QPointF& point);
    void loadMissedPictures();
    QRectF boxOfPicture(int index) const; // in the web view

    UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int index) override;
    QString photoBrowserHighQualityImageURL(PhotoBrowser*, int index) override;
    void photoBrowserWillDismiss(PhotoBrowser* browser) override;
    bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer*,
                                                        UIGestureRecognizer* other) override {
        return other->view() != list; // a touch that drags or halts it opens nothing
    }

    QPointer<UIWebView> webView;
    QPointer<UIScrollView> list;
    QStringList webImages;
    int clickIndex = 0;
};
