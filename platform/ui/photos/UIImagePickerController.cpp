/*
 * Reports a tapped photo to the delegate at full reading size, with no step of confirming, which
 * is why the done button is hidden. The picker doesn't close itself after a pick.
 */
#include "platform/ui/photos/UIImagePickerController.h"

#include "platform/ui/photos/PhotoAlbum.h"

void UIImagePickerControllerDelegate::imagePickerControllerDidCancel(UIImagePickerController* picker) {
    picker->dismissViewController(true);
}

void UIImagePickerController::viewDidLoad() {
    AlbumPage::viewDidLoad();
    doneButton->setHidden(true);
}

void UIImagePickerController::photoTapped(const QString& path) {
    const UIImage image = PhotoAlbum::imageAt(path);
    if (!image) return tell("无法读取这张照片");
    if (delegate) delegate->imagePickerControllerDidFinishPicking(this, image);
}

void UIImagePickerController::cancel() {
    // With no delegate to dismiss the picker, the page closes itself.
    if (!delegate) return AlbumPage::cancel();
    delegate->imagePickerControllerDidCancel(this);
}

#include "moc_UIImagePickerController.cpp"
