#pragma once

#include "app/Reader/Notes/PassagePage.h"

// Tells the seller of an error in a book's text. What was not sent is there again for the same passage.
class ZQCorrectErrorViewController : public PassagePage {
    Q_OBJECT
public:
    explicit ZQCorrectErrorViewController(const Passage& passage = {}, const QString& bookId = {})
        : PassagePage(passage), bookId(bookId) {}

    void buildUI() override;
    void viewWillDisappear(bool animated) override;

private:
    Q_SLOT void send();
    QString draftKey() const;
    void keepDraft();

    QString bookId;
    bool isSent = false; // or on its way
    AsyncTask<> lastSending = AsyncTask<>::cancelled();
};
