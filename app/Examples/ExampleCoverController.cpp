/*
 * Hands coverURL to the image picker, then stores the address it delivers and loads it into the
 * view, so the next opening gets the new one.
 */
#include "app/Examples/ExampleCoverController.h"

#include "app/Shared/Pictures/ImagePicker/ImagePicker.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExampleCoverController)

void ExampleCoverController::changeCover() {
    ImagePicker::presentInController(*this, coverURL, "channel")
        .subscribe(this, [this](const QString& address) {
            coverURL = address;
            cover->setImageWithURL(address);
        });
}

#include "moc_ExampleCoverController.cpp"
