/*
 * Fills a row with a bar's picture, title and description, for joined bars and, by inheritance,
 * for created ones. A model of another type leaves the cell untouched.
 */
#include "app/BookBar/Mine/MyBarCells.h"

#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQMyJoinedBarCell)
REGISTER_CLASS(ZQMyInstallBarCell)

void ZQMyJoinedBarCell::setModel(const QVariant& model) {
    const auto bar = refIn<MyBarModel>(model);
    if (!bar) return;
    ZQ50TableViewCell::setModel(model);
    imgBar->setImageWithURL(bar->barImgUrl, UIImage::imageNamed("logo-bar"));
    lblBarTitle->setText(bar->barName);
    lblBarDescription->setText(bar->barDesc);
}

#include "moc_MyBarCells.cpp"
