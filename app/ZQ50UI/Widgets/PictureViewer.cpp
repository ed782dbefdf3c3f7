/*
 * Opens a full-screen browser that is its own delegate and supplies its own addresses and
 * placeholders. An index past the end, as 0 is for an empty list, opens nothing.
 */
#include "app/ZQ50UI/Widgets/PictureViewer.h"

void PictureViewer::showPictures(const QStringList& addresses, int index, UIImageView& source,
                                 const QList<UIImage>& thumbnails) {
    if (index >= addresses.size()) return;
    const auto viewer = make<PictureViewer>();
    viewer->addresses = addresses;
    viewer->thumbnails = thumbnails;
    viewer->tappedIndex = viewer->currentImageIndex = index;
    viewer->tappedPicture = source.image();
    viewer->imageCount = addresses.size();
    viewer->imageRect = source.convertRectToView(source.bounds(), nullptr);
    viewer->delegate = viewer;
    viewer->show();
}

UIImage PictureViewer::photoBrowserPlaceholderImage(PhotoBrowser*, int index) {
    // The tapped picture comes before its thumbnail; past the thumbnails, value() gives an empty
    // image and the logo stands in.
    const UIImage known = index == tappedIndex ? tappedPicture : thumbnails.value(index);
    return known ? known : UIImage::imageNamed("logo-pic-244*244");
}

#include "moc_PictureViewer.cpp"
