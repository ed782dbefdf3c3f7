#pragma once

#include "app/Reader/Shell/ZQBaseReaderViewController.h"
#include "platform/ui/UILabel.h"

// Stands where a kind of books has no reader yet: says so, and leads back.
class ZQComingReaderViewController : public ZQBaseReaderViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, messageLabel)

public:
    explicit ZQComingReaderViewController(const QString& kindOfBooks = {});

    Q_SLOT void goBackBtnClicked() { close(); }

    void viewDidLoad() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }

private:
    const QString kindOfBooks;
};
