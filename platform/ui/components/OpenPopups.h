#pragma once

// Takes all popups away that a touch beside them would close, as if that had happened.
void dismissOpenPopups();
