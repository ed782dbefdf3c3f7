#pragma once

#include "app/BookBar/Create/SelectDefalutImageController.h"
#include "app/BookBar/Create/SelectImageDelegate.h"
#include "app/BookBar/Widgets/BarTopImageView.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/photos/CropViewController.h"
#include "platform/ui/photos/UIImagePickerController.h"

// A bar's picture: a photo, which is cropped and uploaded at once, or one of the seller's. With a name and a
// brief, "完成" creates the bar; with a superController it changes the picture of the bar barId.
class SelectImageController : public ZQViewController,
                              public UITableViewDataSource,
                              public UITableViewDelegate,
                              public UIImagePickerControllerDelegate,
                              public CropViewControllerDelegate,
                              public SelectDefalutImageControllerDelegate {
    Q_OBJECT
    FIELD(Ref<UIViewController>, superController)
    FIELD(QString, barId)
    FIELD(QString, barName)
    FIELD(QString, barBriefContent)
    FIELD(QString, tags) // joined with ","
    FIELD(QString, bookID)
    FIELD(QString, selectedURL)
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<NSLayoutConstraint>, tableTop)
public:
    Weak<SelectImageDelegate> delegate;
    const Ref<BarTopImageView> topImageView = make<BarTopImageView>();

    void buildData() override;
    void buildUI() override;

    int numberOfRowsInSection(UITableView*, int) override { return 3; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;
    void scrollViewDidScroll(UIScrollView* list) override;

    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override;
    void cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) override;
    void setImageWithSelectedImageURL(const QString& address) override;

    Q_SLOT void completeAction();

private:
    enum Source { Album, Camera, DefaultImages };

    void openPictureArea();
    void setTopImageWithURL(const QString& address);
    void upload(const UIImage& photo);
    void congratulate();
    void finishChange();

    const Ref<BarEasyBusiness> easyBusiness = make<BarEasyBusiness>();
    const Ref<BarUpLoadImageBusiness> uploadBusiness = make<BarUpLoadImageBusiness>();
    QString sentURL; // the chosen picture, or one that was drawn for a new bar
};
