#pragma once

#include "app/BookBar/Square/BarListBusiness.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50API/Bar/BarLists.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITextField.h"

// code://CreateBarNameController: the first step of creating a bar, which lists the bars of a like name.
// Brief, tags, picture and congratulations follow, each on a page that is given all that came before. All
// that is written is one draft, "newBar".
class CreateBarNameController : public ZQViewController,
                                public Routable,
                                public UITableViewDataSource,
                                public UITableViewDelegate {
    Q_OBJECT
    FIELD(QString, bookID) // of the book that the bar is to be about
    FIELD(Ref<UITextField>, textField)
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<UIButton>, createButton)
public:
    Schemes schemes() const override { return {{"bookID", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewDidAppear(bool animated) override;
    bool navigationControllerShouldPop(UINavigationController*) override;
    void touchesBegan(const UITouches&, const UIEvent&) override { view()->endEditing(); }

    int numberOfRowsInSection(UITableView*, int) override { return barListArray.size(); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

    Q_SLOT void textFieldDidChange();
    Q_SLOT void creatBarButtonAction();
    Q_SLOT void createOfferedBar(); // by the return key

private:
    void searchContentWithString(const QString& word);
    void showBars(const QList<Ref<CreateBarListModel>>& bars);
    NSAttributedString editString(const QString& title) const;

    const Ref<Draft> draft = Draft::of("newBar");
    const Ref<BarListBusiness> barListBusiness = make<BarListBusiness>();
    QString searchWord;                          // which becomes the bar's name
    QList<Ref<CreateBarListModel>> barListArray; // the row that creates the bar has no id
};
