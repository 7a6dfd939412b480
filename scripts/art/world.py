"""What there is to draw: the assets that the designs of the world name, and the drawings that we have of them."""
import json
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
CONTENT, ART, SHEETS = ROOT / 'content', ROOT / 'content/art', ROOT / 'build/pictures'


def designs(table):
    return json.loads((CONTENT / 'designs' / f'{table}.json').read_text()).values()


asset_names = {asset['Id']: asset['AssetDesignName'] for asset in designs('Assets')}

drawings = {}       # name of the asset: function that returns its SVG


def camel(function):
    """storm_glass is called StormGlass."""
    return function.__name__.title().replace('_', '')
