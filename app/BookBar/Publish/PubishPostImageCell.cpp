/*
 * Shows one chosen picture and reports a tap on its delete button.
 */
#include "app/BookBar/Publish/PubishPostImageCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(PubishPostImageCell)

void PubishPostImageCell::setModel(const Ref<SaveImageModel>& model) {
    picture = model;
    imageView->setImage(model->thumbnail());
    deleteButton->setHidden(model->isHiddenDeleteBtn);
}

void PubishPostImageCell::deleteCellAction() {
    // Calls a copy, which stays whole even if the handler replaces deleteCellBlock.
    if (const auto block = deleteCellBlock) block(this);
}

#include "moc_PubishPostImageCell.cpp"
