/*
 * Resets a reused cell through its virtual setters, so that subclasses update their views too.
 */
#include "app/Shared/Books/ZQCloudShelfBaseCell.h"

void ZQCloudShelfBaseCell::prepareForReuse() {
    UICollectionViewCell::prepareForReuse();
    setEditing(false);
    setIsSelected(false);
}

#include "moc_ZQCloudShelfBaseCell.cpp"
