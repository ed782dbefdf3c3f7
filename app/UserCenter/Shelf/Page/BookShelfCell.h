#pragma once

#include "app/UserCenter/Shelf/Cells/ZQBSLoadingProgressView.h"
#include "app/UserCenter/Shelf/Covers/BookCoverView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UILabel.h"

// A book on the shelf: its cover, its name and how far it has been downloaded or read.
class BookShelfCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, bookView) // the cover with its shadow
    FIELD(Ref<BookCoverView>, coverView)
    FIELD(Ref<ZQBSLoadingProgressView>, downloadView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UIView>, progressTrack)
    FIELD(Ref<UIView>, progressBar)
    FIELD(Ref<UIButton>, removeButton)
public:
    static constexpr double captionHeight = 50; // of all that stands below the cover

    std::function<void()> removalHandler; // the user wants the book gone

    void showBook(const ZQEBook& book);
    void setIsEditing(bool isEditing) { removeButton->setHidden(!isEditing); }

    Q_SLOT void askForRemoval();
    Q_SLOT void longPressed(UIGestureRecognizer* press);

    void setHighlighted(bool isHighlighted) override;
    void layoutSubviews() override;

private:
    void followDownload(const ZQEBook& book);

    double progress = 0;
    QMetaObject::Connection download;
};
