#include "app/Services/OpenBooks/Kernel/ZQPageModelProtocol.h"

#include "moc_ZQPageModelProtocol.cpp"
