/*
 * Fills a bar's tile with name and picture; a null model is kept, but what the tile shows stays as
 * it was.
 */
#include "app/Home/SubHome/BarCollectionCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(BarCollectionCell)

void BarCollectionCell::setModel(const Ref<BarContentModel>& model) {
    bar = model;
    if (!bar) return;
    barTitleLabel->setText(QString(" %1 ").arg(bar->barName));
    barImageView->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-pic-244*244"));
}

#include "moc_BarCollectionCell.cpp"
