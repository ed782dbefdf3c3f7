/*
 * Keeps the chosen paths in the order of the taps and loads the pictures only once the page has
 * been dismissed. Each accepted tap changes the list, and showChoice carries it to the button and
 * the marks.
 */
#include "platform/ui/photos/MultiplePhotoPicker.h"

#include "platform/ui/photos/PhotoAlbum.h"

// A negative maximum becomes 0, so that no photo can be chosen.
MultiplePhotoPicker::MultiplePhotoPicker(int maximumCount, const Context& owner, Finished finished)
    : maximumCount(std::max(0, maximumCount)), owner(owner), finished(std::move(finished)) {}

void MultiplePhotoPicker::viewDidLoad() {
    AlbumPage::viewDidLoad();
    showChoice();
}

void MultiplePhotoPicker::photoTapped(const QString& path) {
    // A tap on a chosen photo takes it out, even at the maximum, and the later ones move up:
    // without the first of three, 2 and 3 become 1 and 2.
    if (!chosen.removeOne(path)) {
        if (chosen.size() >= maximumCount) return tell(QString("最多还能选择%1张照片").arg(maximumCount));
        chosen << path;
    }
    showChoice();
}

void MultiplePhotoPicker::showChoice() {
    doneButton->setEnabled(!chosen.isEmpty());
    doneButton->setTitle(chosen.isEmpty() ? "完成"
                                          : QString("完成(%1/%2)").arg(chosen.size()).arg(maximumCount));
    updateMarks();
}

void MultiplePhotoPicker::confirm() {
    // Keeps a second tap from confirming again while the page closes.
    doneButton->setEnabled(false);
    // The lambda holds copies and not the page, which may be gone before the pictures are loaded.
    dismissViewController(true, [paths = chosen, owner = owner, finished = finished] {
        Queue::background().async([paths, owner, finished] {
            QList<UIImage> images;
            for (const QString& path : paths) {
                if (const UIImage image = PhotoAlbum::imageAt(path, PhotoAlbum::screenSide)) images << image;
            }
            mainQueue(owner, [finished, images] { finished(images); });
        });
    });
}

#include "moc_MultiplePhotoPicker.cpp"
