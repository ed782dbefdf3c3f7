#pragma once

#include "app/BookBar/Vote/Create/CreateVoteBusiness.h"
#include "app/Services/Posting/Arrivals.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://BookPost/CreateVotePostController: composes an image vote or a word vote, and publishes it in a bar.
// One that was being written when the application ended is there again.
class CreateVotePostController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(QString, objectID)      // the book from whose page it was opened
    FIELD(AsyncTask<>, published) // the opener's
public:
    ~CreateVotePostController() override { published.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    void buildData() override;
    void viewDidAppear(bool animated) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void publishVotePost();
    Q_SLOT void leftBackBarButtonAction();

private:
    void showOptions();
    void addOption();
    void showDeleteSheet(const NSIndexPath& path);
    void showAddPhotoSheet(qsizetype option);
    void showValidateDaySheet();
    void askForDays();
    void didPublish(const CreateVotePostRequest& answer);

    const Ref<Draft> draft = Draft::of(DraftKeys::vote);
    Block keepChoice; // in the draft
    const Ref<CreateVoteBusiness> voteBusiness = make<CreateVoteBusiness>();
    bool hasAppeared = false;
};
