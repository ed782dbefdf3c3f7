#include "app/Reader/Kernel/ZQPageModelProtocol.h"

#include "moc_ZQPageModelProtocol.cpp"
