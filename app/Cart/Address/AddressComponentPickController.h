#pragma once

#include "app/Cart/Address/AddressPickerBusiness.h"
#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://AddressManager/AddressComponentPickController: walks down the region tree from "parentID" to a region
// without children, ends "picked" with the way, and closes. See pickRegion.
class AddressComponentPickController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, parentID)
    FIELD(AsyncTask<QList<Ref<Regions>>>, picked)
    FIELD(int, componentLevel)
    FIELD(int, componentMaxLabel)
public:
    AddressComponentPickController();
    ~AddressComponentPickController() override;

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void buildAccessbility() override;
    void loadData(const QVariant&) override; // the level below the region that was chosen last
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void finish();

    QList<Ref<Regions>> selectedZones;
    const Ref<AddressPickerBusiness> addressPickerBusiness = make<AddressPickerBusiness>();
};
