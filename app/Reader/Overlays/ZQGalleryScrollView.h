#pragma once

#include "app/Services/OpenBooks/Kernel/ZQPageMedia.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIScrollView.h"

// The pictures of a gallery side by side. A swipe beyond the first or the last one is left to the pages.
class ZQGalleryScrollView : public UIScrollView {
    Q_OBJECT
public:
    explicit ZQGalleryScrollView(const ZQGalleryInfo& gallery);

    // With a sign in the place of each one that can't be read.
    static QList<UIImage> picturesOf(const ZQGalleryInfo& gallery);

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
};
