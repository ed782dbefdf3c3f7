#pragma once

#include "app/ZQ50API/Bar/BarLists.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The bars that the user has created or joined. The model holds the rows of all pages so far; page index 0
// starts over. The tasks end after the business has taken the answer.
class ZQMyBarBusiness : public ZQSupportPagingAndHeaderBusiness {
    Q_OBJECT
    OBSERVED(QVariant, searchMyBarModels,
             setSearchMyBarModels) // the rows of the last search; null without one
    OBSERVED(std::optional<qint64>, totalCount, setTotalCount) // of the created or the joined ones
public:
    using Task = AsyncTask<Ref<MyBarListRequest>>;
    enum Kind { Created = 1, Joined, Both };

    static Ref<ZQ50TableViewCellViewModel> listRowOf(const Ref<MyBarModel>& bar);

    // The bar that was last shared to.
    static QString preSelectBarID();
    static void storeSelectBarID(const QString& barID);

    // The page that shows these has the cells "ZQMyInstallBarCell" and "ZQMyJoinedBarCell".
    Task loadMyInstalledBarAtPageIndex(int pageIndex) { return loadOneKind(Created, pageIndex); }
    Task loadMyJoinedBarAtPageIndex(int pageIndex) { return loadOneKind(Joined, pageIndex); }

    Task loadMyInstallAndJoinedBarAtPageIndex(int pageIndex); // the one last shared to comes first
    Task searchMyInstallAndJoinedBarAtPageIndex(int pageNo, const QString& barName); // from 1

    static AsyncTask<Ref<ZQ50Request>> editMyBarInfo(const MyBarModel& bar); // saves its brief

private:
    Task loadOneKind(Kind kind, int pageIndex);
    Task askForPage(Kind kind, int pageIndex);
    CellViewModels rowsBefore(int pageIndex) const;
};
