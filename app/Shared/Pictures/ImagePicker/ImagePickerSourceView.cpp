/*
 * Builds the sheet from which the user chooses the source of a picture. The factory loads the view
 * from its nib, gives it the sources and sizes it to fit them; the view then serves as data source
 * and delegate of its own table and passes a tapped row on to selectSource.
 */
#include "app/Shared/Pictures/ImagePicker/ImagePickerSourceView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(ImagePickerSourceView)

QList<ImagePickerSource> ImagePickerSourceView::defaultSources() {
    // The ready-made pictures have to stay last, since ImagePicker drops the last entry for
    // avatars.
    return {{"从手机相册选择", UIImage::imageNamed("shuba_03"), ImagePickerSource::Album},
            {"拍一张", UIImage::imageNamed("shuba_05"), ImagePickerSource::Camera},
            {"从默认图片中选择", UIImage::imageNamed("shuba_07"), ImagePickerSource::DefaultImages}};
}

Ref<ImagePickerSourceView>
ImagePickerSourceView::sourceViewWithSources(const QList<ImagePickerSource>& sources) {
    const auto view = UINib::view<ImagePickerSourceView>("ImagePickerSourceView");
    view->sources = sources;
    view->widthConstraint->setConstant(UIScreen::mainScreen().bounds().width());
    // Room for every row without scrolling: three sources at a row height of 50 would give 150.
    view->heightConstraint->setConstant(view->tableView->rowHeight() * sources.size());
    view->tableView->setDataSource(view.get());
    view->tableView->setDelegate(view.get());
    return view;
}

Ref<UITableViewCell> ImagePickerSourceView::cellForRow(UITableView*, const NSIndexPath& path) {
    const auto cell = tableView->dequeueReusableCell("ImagePickerSourceViewCell");
    cell->imageView()->setImage(sources[path.row].icon);
    cell->textLabel()->setText(sources[path.row].name);
    cell->textLabel()->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 14));
    return cell;
}

void ImagePickerSourceView::didSelectRow(UITableView*, const NSIndexPath& path) {
    // Calling an empty std::function throws, so a tap does nothing until selectSource is set.
    if (selectSource) selectSource(sources[path.row]);
}

#include "moc_ImagePickerSourceView.cpp"
