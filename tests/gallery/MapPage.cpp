/*
 * Shows the two layers that lie over the world map, with the energy brought up to date first.
 */
#include "gallery/Page.h"

#include "App/Enrolment.h"
#include "WorldMap/HudLayer.h"
#include "WorldMap/MapButtonLayer.h"

void mapPage(Node *page) {
    if (const auto &energy = enrolment().energy) energy()->setEnergyWhenComingBack(); // its clock runs
    // Undoes the page's centring, so both layers start at the screen's corner: a page at (0, 160)
    // gives (0, -160).
    const Vec2 corner = -page->getPosition();
    HudLayer *hud = HudLayer::create();
    put(page, hud, corner, 4);
    put(page, MapButtonLayer::create(), corner, 35);
    if (hud) hud->popup();
    arrangeMapButtons();
}
