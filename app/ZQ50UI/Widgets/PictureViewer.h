#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/photos/PhotoBrowser.h"

// Shows a cover, or the pictures of a post, over the whole screen.
class PictureViewer : public PhotoBrowser, public PhotoBrowserDelegate {
    Q_OBJECT
public:
    // It grows out of the view that shows the picture at the index. The thumbnails are those of the first
    // pictures, and stand in for them while they load.
    static void showPictures(const QStringList& addresses, int index, UIImageView& source,
                             const QList<UIImage>& thumbnails = {});

    UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int index) override;
    QString photoBrowserHighQualityImageURL(PhotoBrowser*, int index) override { return addresses[index]; }

private:
    QStringList addresses;
    QList<UIImage> thumbnails;
    int tappedIndex = 0;
    UIImage tappedPicture;
};
