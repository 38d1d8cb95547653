#pragma once

class BaseItem;

// How boosters change the few items that don't simply break.
float recolourChocolate(BaseItem &item);
void mergeSmallItem(const BaseItem &item); // into the piece of its colour
