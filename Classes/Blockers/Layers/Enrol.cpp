#include "Blockers/Enrol.h"

#include "Blockers/Layers/HardCookieItem.h"
#include "Blockers/Layers/LemonItem.h"
#include "Blockers/Layers/MagicStoneItem.h"
#include "Blockers/Layers/PaperBoxItem.h"
#include "Board/ItemPool.h"

void enrolLayers() {
    ItemPool::enrol<HardCookieItem>(HardCookieType);
    ItemPool::enrol<LemonItem>(LemonType);
    ItemPool::enrol<MagicStoneItem>(MagicStoneType);
    ItemPool::enrol<PaperBoxItem>(PaperBoxType);
}
