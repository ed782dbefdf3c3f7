#pragma once

#include "app/Shelf/CloudPages/CloudGridViewController.h"

// One of the cloud shelf's three tabs: loads when it is made, when it is pulled and when the user changes.
class ZQCloudBooksBaseViewController : public CloudGridViewController {
    Q_OBJECT
public:
    static constexpr int notSignedIn = 7; // the code of that prompt

    void viewDidLoad() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) final;
    UIView* navigationBarBackground() override { return nullptr; } // the container has it
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    virtual AsyncTask<> loadBooks() = 0;
    virtual void showBooks() { collectionView->reloadData(); } // after each load
    bool needsToken = true;
};
