#pragma once

#include "app/Cart/AddressBook/AMAddressCell.h"
#include "app/Cart/AddressBook/AddressManagerBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://AddressManager/AddressManagerController: the user's addresses, to look at or to pick from.
class AddressManagerController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(bool, isPicker)
    FIELD(QString, addressID) // the opener's address
public:
    Q_SIGNAL void picked(const Ref<Address>& address);
    Q_SIGNAL void changed(const Ref<Address>& address); // the opener's
    Q_SIGNAL void deleted();                            // the opener's
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void buildAccessbility() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    Q_SLOT void addAddress() { edit(nullptr, false); }
    void edit(const Ref<Address>& address, bool isDefault);
    void save(const Ref<Address>& before, const Ref<Address>& address, bool asDefault);
    void pick(const QString& id);
    void remove(const QString& id);

    const Ref<AddressManagerBusiness> addressManagerBusiness = make<AddressManagerBusiness>();
    QPointer<UIViewController> editor;
};

// Asks, and calls back unless the owner has gone or the user declines.
void askToDeleteAddress(const Context& owner, const Block& remove);
