/*
 * Ties the actions on a plan to one page. The page opens the menu or asks for a new picture; the
 * choices made in the menu, the picker and the crop page come back through the three delegate
 * interfaces. The plan is not stored here but read from the business for each action, so a plan
 * loaded again is picked up by the next one.
 */
#pragma once

#include "app/ReadingPlan/Detail/ExitPlanPopView.h"
#include "app/ReadingPlan/Detail/ReadPlanDetailBusiness.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Popup/ZQBookShelfMenuController.h"
#include "platform/ui/photos/CropViewController.h"
#include "platform/ui/photos/UIImagePickerController.h"

// What is done to the plan of a page: it is edited, given a new picture, explained, shared or quit.
class PlanDetailMenu : public Object,
                       public ZQBookShelfMenuDelegate,
                       public UIImagePickerControllerDelegate,
                       public CropViewControllerDelegate {
public:
    PlanDetailMenu(UIViewController& page, const Ref<ReadPlanDetailBusiness>& business)
        : page(page), business(business) {}
    ~PlanDetailMenu() override;

    void showBelow(UIView* button);
    void modifyPlanBGImage();

    // The index counts the rows of the menu shown last, as showBelow put them together.
    void didSelectMenuIndex(int index) override;
    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override;
    void cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) override;

private:
    void editIntroductionAction();
    AsyncTask<> modifyPlanIntroductionWithName(const QString& name, const QString& desc,
                                               const QString& bgImageURL);
    void selectImageFrom(UIImagePickerController::SourceType source);
    void upload(const UIImage& picture);
    void shareReadPlanDetail();
    void exitPlan();
    void quitPlanWithReasonIds(const QString& reasonIds, const QString& reasonOther);

    // A reference, not owned: the page has to outlive the menu.
    UIViewController& page;
    const Ref<ReadPlanDetailBusiness> business;
    const Ref<BarUpLoadImageBusiness> uploadBusiness = make<BarUpLoadImageBusiness>();
    QList<Ref<Draft>> sentTexts; // the next card begins with what has failed
    Ref<PopoverController> popoverController;
    QList<Block> actions; // of its rows
    // Null until the user first tries to quit.
    Ref<ExitPlanPopView> exitPlanView;
};
