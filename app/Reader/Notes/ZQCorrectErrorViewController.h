#pragma once

#include "app/Reader/Notes/PassagePage.h"

// Tells the seller of an error in a book's text.
class ZQCorrectErrorViewController : public PassagePage {
    Q_OBJECT
public:
    explicit ZQCorrectErrorViewController(const Passage& passage = {}, const QString& bookId = {})
        : PassagePage(passage), bookId(bookId) {}

    void buildUI() override;

private:
    Q_SLOT void send();

    QString bookId;
    bool isSent = false; // or on its way
};
