/*
 * Declares a picker that answers its delegate with the chosen image or with a cancel. The delegate
 * is held weakly, so someone else must keep it alive.
 */
#pragma once

#include "platform/ui/photos/AlbumPage.h"

class UIImagePickerController;

// The delegate dismisses the picker.
class UIImagePickerControllerDelegate {
public:
    virtual ~UIImagePickerControllerDelegate() = default;
    virtual void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) = 0;
    // Dismisses the picker unless overridden; an override has to do that itself.
    virtual void imagePickerControllerDidCancel(UIImagePickerController* picker);
};

// Lets the user pick one photo of the album, unedited.
class UIImagePickerController : public AlbumPage {
    Q_OBJECT
public:
    enum SourceType { PhotoLibrary, Camera, SavedPhotosAlbum };
    static bool isSourceTypeAvailable(SourceType type) { return type != Camera; }

    Weak<UIImagePickerControllerDelegate> delegate;

    void viewDidLoad() override;

private:
    void photoTapped(const QString& path) override;
    void cancel() override;
};
