#pragma once

// Fills in this package's rows of the lower packages' tables.
void enrolStore();

// Its folders, each with an Enrol.cpp of its own.
void enrolPurchases();
void enrolAdvertising();
void enrolMall();
void enrolOffers();
