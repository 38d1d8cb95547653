/*
 * Declares the call that registers the purchase callbacks at start-up.
 */
#pragma once

void enrolPurchases();
