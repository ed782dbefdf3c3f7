#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"

// What a list in a MyReadingListController tells the header. Its class adopts this beside its base page.
class MyReadingListDelegate {
public:
    virtual ~MyReadingListDelegate() = default;

    virtual QString totalCountName() = 0;   // "图书累计"
    virtual QString totalCountNumber() = 0; // a whole number or an amount; null until the server has told it
    virtual void clickRightNavigationItem() {}

protected:
    void totalCountChanged(); // lets the header, if there is one, ask again
    static QString totalText(const std::optional<qint64>& total) {
        return total ? QString::number(*total) : QString();
    }
};

// sb://UserCenter_Manage/MyReadingListController: one, two or three of the user's lists below a header with
// the total of the one that is shown. The opener sets the title and these fields before it pushes the page.
class MyReadingListController : public ZQViewController {
    Q_OBJECT
    FIELD(UIImage, backgroundImage)
    FIELD(Ref<UIViewController>, firstController) // each a MyReadingListDelegate
    FIELD(Ref<UIViewController>, secondController)
    FIELD(Ref<UIViewController>, thirdController)
    FIELD(QString, firstListName) // the tabs; one list has none
    FIELD(QString, secondListName)
    FIELD(QString, thirdListName)
    FIELD(bool, showSecondList)

    FIELD(Ref<UIImageView>, backgroundImageView)
    FIELD(Ref<UILabel>, totalCountNameLabel)
    FIELD(Ref<UILabel>, totalCountLabel)
    FIELD(Ref<UIView>, selectButtonBackground)
    FIELD(QList<Ref<UIButton>>, listButtons)
    FIELD(Ref<UIView>, thirdSeparateLine)
    FIELD(Ref<UIView>, selectLineView)
    FIELD(Ref<NSLayoutConstraint>, selectLineConstraint)
    FIELD(Ref<UIView>, listView)
public:
    void refreshData();                     // the header
    Q_SLOT void clickRightNavigationItem(); // for the opener's bar button: goes to the list that is shown
    Q_SLOT void didSelectListButton(UIButton* button);
    UIViewController* currentViewController() const { return current; }

    void buildData() override;
    void buildUI() override;
    void viewDidLayoutSubviews() override;

private:
    QList<Ref<UIViewController>> lists() const;
    MyReadingListDelegate* delegate() const { return dynamic_cast<MyReadingListDelegate*>(current.data()); }
    void selectList(qsizetype index);
    void replaceCurrentViewController(UIViewController& list);
    void updateSelectLineConstraint();

    QPointer<UIViewController> current;
};
