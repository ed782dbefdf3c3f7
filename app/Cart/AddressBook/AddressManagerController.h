#pragma once

#include "app/Cart/AddressBook/AMAddressCell.h"
#include "app/Cart/AddressBook/AddressManagerBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://AddressManager/AddressManagerController: the user's addresses. With a "selectCommand" one of them is
// picked. Each command gets a tuple of one value.
class AddressManagerController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(Ref<Command>, selectCommand) // the AddressDetail that was picked
    FIELD(QString, addressID)          // the opener's address
    FIELD(Ref<Command>, updateCommand) // that Address, after it has been changed
    FIELD(Ref<Command>, deleteCommand) // its id, after it has been deleted
public:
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
