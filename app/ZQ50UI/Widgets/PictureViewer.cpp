#include "app/ZQ50UI/Widgets/PictureViewer.h"

void PictureViewer::showPictures(const QStringList& addresses, int index, UIImageView& source) {
    const auto viewer = make<PictureViewer>();
    viewer->addresses = addresses;
    viewer->tappedIndex = viewer->currentImageIndex = index;
    viewer->tappedPicture = source.image();
    viewer->imageCount = addresses.size();
    viewer->imageRect = source.convertRectToView(source.bounds(), nullptr);
    viewer->delegate = viewer;
    viewer->show();
}

UIImage PictureViewer::photoBrowserPlaceholderImage(PhotoBrowser*, int index) {
    return index == tappedIndex ? tappedPicture : UIImage();
}

#include "moc_PictureViewer.cpp"
