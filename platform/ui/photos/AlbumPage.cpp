/*
 * Shows the album's photos in a grid of three columns and loads their thumbnails on a background
 * queue. The paths are read once in viewDidLoad, and cells, taps and counts all go by that list.
 * Subclasses decide what a tap does and which mark a photo bears, and call updateMarks when their
 * choice changes, which spares reloading the grid.
 */
#include "platform/ui/photos/AlbumPage.h"

#include "platform/ui/Look.h"
#include "platform/ui/components/ProgressHUD.h"
#include "platform/ui/photos/PhotoAlbum.h"

namespace {
constexpr int albumColumns = 3;
constexpr double albumGap = 3;
constexpr int thumbnailSide = 360; // pixels

// Cells are reused, so path tells which photo a cell stands for at the moment; late thumbnails and
// new marks are matched by it.
class AlbumCell : public UICollectionViewCell {
public:
    AlbumCell() {
        picture->setContentMode(ScaleAspectFill);
        picture->setClipsToBounds(true);
        picture->setBackgroundColor(Look::fill());
        mark->setFont(UIFont::boldSystemFontOfSize(Look::detailSize));
        mark->setTextColor(Qt::white);
        mark->setTextAlignment(NSTextAlignment::Center);
        mark->setCornerRadius(12);
        mark->setBorderColor(Qt::white);
        mark->setBorderWidth(1.5);
        contentView()->addSubview(picture);
        contentView()->addSubview(mark);
    }

    void showPhoto(const QString& photo) {
        path = photo;
        // Clears the picture of the cell's previous photo, which would otherwise show until the
        // new one is loaded.
        picture->setImage({});
        Queue::background().async([this, alive = Context(this), photo] {
            // The capture calls imageAt while this lambda is being made, so the reading happens on
            // the background queue and only setImage is left to the main queue.
            mainQueue(alive, [this, photo, image = PhotoAlbum::imageAt(photo, thumbnailSide)] {
                // If the cell went from photo A to photo B in the meantime, the late thumbnail of
                // A is dropped.
                if (photo == path) picture->setImage(image);
            });
        });
    }

    // A place of -1 hides the mark, 0 leaves a dim ring without a number, and 3 shows "3" on the
    // accent color.
    void showMark(int place) {
        mark->setHidden(place < 0);
        mark->setText(place > 0 ? QString::number(place) : "");
        mark->setBackgroundColor(place > 0 ? Look::accent() : QColor(0, 0, 0, 50));
    }

    void layoutSubviews() override {
        UICollectionViewCell::layoutSubviews();
        picture->setFrame(bounds());
        // A square of 24 with a corner radius of 12 makes a circle, 6 points from the top and
        // right edges.
        mark->setFrame({width() - 30, 6, 24, 24});
    }

    QString path;

private:
    const Ref<UIImageView> picture = make<UIImageView>();
    const Ref<UILabel> mark = make<UILabel>();
};
}

void AlbumPage::viewDidLoad() {
    PhotoPage::viewDidLoad();
    paths = PhotoAlbum::photoPaths();
    const auto layout = make<UICollectionViewFlowLayout>();
    layout->setMinimumLineSpacing(albumGap);
    layout->setMinimumInteritemSpacing(albumGap);
    layout->setSectionInset(makeInsets(albumGap, 0, albumGap, 0));
    grid = make<UICollectionView>(view()->bounds().adjusted(0, barBottom, 0, 0), layout);
    grid->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    grid->setBackgroundColor(Look::surface());
    grid->alwaysBounceVertical = true;
    grid->registerClass<AlbumCell>("photo");
    grid->setDataSource(this);
    grid->setDelegate(this);
    view()->addSubview(grid);
    if (paths.isEmpty()) sayThatItIsEmpty();
}

void AlbumPage::sayThatItIsEmpty() {
    const auto label = make<UILabel>();
    label->setText("相册里还没有照片");
    label->setTextColor(Look::tertiary());
    label->setTextAlignment(NSTextAlignment::Center);
    grid->setBackgroundView(label);
}

Ref<UICollectionViewCell> AlbumPage::cellForItem(UICollectionView*, const NSIndexPath& place) {
    // The cast relies on "photo" being registered for AlbumCell in viewDidLoad; both must change
    // together.
    const Ref<AlbumCell> cell = static_cast<AlbumCell*>(grid->dequeueReusableCell("photo").get());
    cell->showPhoto(paths[place.row]);
    cell->showMark(markOf(cell->path));
    return cell;
}

QSizeF AlbumPage::sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) {
    // Rounded down so that three cells and two gaps fit in a row: a width of 320 gives 314 / 3, so
    // 104, and the row takes 318.
    const double side = std::floor((grid->width() - (albumColumns - 1) * albumGap) / albumColumns);
    return {side, side};
}

void AlbumPage::didSelectItem(UICollectionView*, const NSIndexPath& place) {
    // The choice is shown by the marks, so the grid's own selection is taken back at once.
    grid->deselectItem(place, false);
    photoTapped(paths[place.row]);
}

// Cells out of sight need nothing here, since cellForItem sets the mark when they come up.
void AlbumPage::updateMarks() {
    for (UICollectionViewCell* visible : grid->visibleCells()) {
        auto* cell = static_cast<AlbumCell*>(visible);
        cell->showMark(markOf(cell->path));
    }
}

void AlbumPage::tell(const QString& message) {
    // Removes an earlier message first, so that quick taps do not stack them.
    ProgressHUD::hideAllIn(view(), false);
    const auto hud = ProgressHUD::showAddedTo(view(), true);
    hud->setMode(ProgressHUD::Text);
    hud->label()->setText(message);
    hud->setUserInteractionEnabled(false);
    hud->hideAfter(1.5);
}

#include "moc_AlbumPage.cpp"
