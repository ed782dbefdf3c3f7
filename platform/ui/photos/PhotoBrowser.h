#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UIScrollView.h"

#include <map>

class PhotoBrowser;
class UILabel;
class ZoomingPhotoView;

class PhotoBrowserDelegate {
public:
    virtual ~PhotoBrowserDelegate() = default;
    virtual UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int /*index*/) { return {}; }
    virtual QString photoBrowserHighQualityImageURL(PhotoBrowser*, int index) = 0;
    virtual void photoBrowserWillDismiss(PhotoBrowser*) {} // may give it another imageRect
};

// Pictures on black, over the whole screen. It grows out of the tapped one, pages sideways, zooms, and at a
// tap shrinks back. It keeps itself while it is shown.
class PhotoBrowser : public UIView, public UIScrollViewDelegate {
    Q_OBJECT
public:
    PhotoBrowser();
    ~PhotoBrowser() override;

    Weak<PhotoBrowserDelegate> delegate;
    int imageCount = 0;
    int currentImageIndex = 0;
    // Where the pictures lie: they are the subviews of this view, or else the tapped one has this rectangle
    // of the screen.
    QPointer<UIView> sourceImagesContainerView;
    QRectF imageRect;

    void show();
    void dismiss();
    UIView* currentImageView() const;

    bool keyPressed(QKeyEvent& event) override;

private:
    void addPager();
    void addTaps();
    void showPages();
    void scrollViewDidScroll(UIScrollView*) override;
    QRectF sourceRect() const;
    Ref<UIView> addFlyingPicture(const QRectF& frame);
    QRectF pictureFrame() const;

    Ref<UIWindow> screen;
    Ref<UIScrollView> pager;
    Ref<UILabel> counter;
    std::map<int, Ref<ZoomingPhotoView>> pages; // the current one and its neighbours
    int firstIndex = 0;
    QRectF firstRect;
};
