#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "platform/ui/CAGradientLayer.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIViewController.h"

// The strip that shows where a drag of the progress slider would land: the chapter among its neighbours, and
// the page.
class ZQChapterPreviewController : public UIViewController, public UITableViewDataSource {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    // The host writes it. It is there once the view is loaded, and placed by its frame, so it may be taken
    // out.
    FIELD(Ref<UILabel>, curPageNumLabel)
    FIELD(Ref<UIView>, overlayView)
public:
    static constexpr int BeforeFirst = -1; // for pages that no chapter holds

    QList<Ref<ZQOutline>> chapters; // set before the view is loaded

    int curSelectedIndex() const { return selectedIndex; }
    void setCurSelectedIndex(int index, bool animated = false);

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewDidLayoutSubviews() override;

    int numberOfRowsInSection(UITableView*, int) override { return chapters.size() + 2; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;

private:
    NSIndexPath targetRow() const;

    Ref<CAGradientLayer> topGradientLayer;
    Ref<CAGradientLayer> bottomGradientLayer;
    int selectedIndex = 0;
};
