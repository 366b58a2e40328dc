#pragma once
// Sets of clusters were always stored alike; their versions differ in the defaults, and in where some members stand.
// A set of another version than a step expects gives the new defaults.

#include "info/datafiles/settings/clusters.h"

using tWCLUSTERSET0x01_tag = tWCLUSTERSET0x03_tag;
using tWCLUSTERSET0x02_tag = tWCLUSTERSET0x03_tag;

void defaultColorClusters0x02(tWCLUSTERSET0x02_tag& set);

void CvtColorClusterSet0x01to0x02(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x02_tag& set);
void CvtColorClusterSet0x02to0x03(const tWCLUSTERSET0x02_tag& old, tWCLUSTERSET0x03_tag& set);
void CvtColorClusterSet0x01to0x03(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x03_tag& set);
void CvtFontClusterSet0x01to0x02(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x02_tag& set);
