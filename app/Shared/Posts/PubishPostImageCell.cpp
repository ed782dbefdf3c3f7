/*
 * Shows either a chosen picture or the tile for adding one, and passes a press on delete to its
 * owner's block.
 */
#include "app/Shared/Posts/PubishPostImageCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(PubishPostImageCell)

void PubishPostImageCell::setModel(const Ref<SaveImageModel>& model) {
    picture = model;
    imageView->setImage(model->thumbnail());
    deleteButton->setHidden(model->isHiddenDeleteBtn);
    // The cell may have been the adding tile before.
    accessibilityLabel.clear();
}

void PubishPostImageCell::showAdding() {
    picture = nullptr;
    imageView->setImage(UIImage::imageNamed("img+"));
    deleteButton->setHidden(true);
    accessibilityLabel = "添加图片";
}

void PubishPostImageCell::deleteCellAction() {
    // Calls a copy, which lasts even if the handler replaces the cell's block.
    if (const auto block = deleteCellBlock) block(this);
}

#include "moc_PubishPostImageCell.cpp"
